/*
 * Supplies the labels of the controls as an array of Text objects, one for each action, from
 * moving and attacking to pausing, cancelling and taking a picture. The class holds data only: an
 * entry pairs an id with its wordings, and the entry's In method returns the one for a given
 * language. Checking is left to Text and happens in two stages. The compiler rejects an entry that
 * leaves out a language, while a blank wording compiles and makes In throw only when that language
 * is asked for.
 */
namespace Vimbrel.Content;

/// <summary>What the controls are called where players choose them.</summary>
internal static class ControlTexts
{
    /// <summary>
    /// The initializer runs once, so each read returns the same array and the same Text objects.
    /// There is no setter, but the elements of an array can still be replaced, and such a change
    /// would be seen by later readers. The entries keep the order in which they are written here,
    /// starting with the four directions. Their ids differ from one another, and neither this list
    /// nor Text compares them, so a new entry needs an id that isn't taken yet. To add a control,
    /// write one more element with its id and all nineteen languages; nothing else in this class
    /// has to change.
    /// </summary>
    public static Text[] All { get; } =
    [
        new("CONTROL_PLAYER_MOVE_UP")
        {
            // The wordings are assigned by name, so their order has no effect: In(Language.Danish)
            // on this entry returns "Op" and In(Language.German) returns "Hoch". Each language
            // needs its own string even when two agree, as Indonesian and Malay do here with
            // "Atas", because Text has no fallback from one language to another. If German were
            // blank here, the code would still compile, but In(Language.German) would throw an
            // InvalidDataException that names CONTROL_PLAYER_MOVE_UP and German, while the other
            // languages would still return their text. The properties are init-only, so a wording
            // can't be assigned after this initializer.
            English = "Up", Danish = "Op", French = "Haut", Italian = "Su", German = "Hoch", Spanish = "Arriba",
            Portuguese = "Cima", Polish = "Góra", Turkish = "Yukarı", Indonesian = "Atas", Malay = "Atas",
            Russian = "Вверх", Ukrainian = "Вгору", Arabic = "أعلى", Farsi = "بالا",
            Japanese = "上", Korean = "위", ChineseSimplified = "上", ChineseTraditional = "上",
        },
        new("CONTROL_PLAYER_MOVE_DOWN")
        {
            English = "Down", Danish = "Ned", French = "Bas", Italian = "Giù", German = "Runter", Spanish = "Abajo",
            Portuguese = "Baixo", Polish = "Dół", Turkish = "Aşağı", Indonesian = "Bawah", Malay = "Bawah",
            Russian = "Вниз", Ukrainian = "Вниз", Arabic = "أسفل", Farsi = "پایین",
            Japanese = "下", Korean = "아래", ChineseSimplified = "下", ChineseTraditional = "下",
        },
        new("CONTROL_PLAYER_MOVE_LEFT")
        {
            English = "Left", Danish = "Venstre", French = "Gauche", Italian = "Sinistra", German = "Links", Spanish = "Izquierda",
            Portuguese = "Esquerda", Polish = "Lewo", Turkish = "Sol", Indonesian = "Kiri", Malay = "Kiri",
            Russian = "Влево", Ukrainian = "Ліворуч", Arabic = "يسار", Farsi = "چپ",
            Japanese = "左", Korean = "왼쪽", ChineseSimplified = "左", ChineseTraditional = "左",
        },
        new("CONTROL_PLAYER_MOVE_RIGHT")
        {
            English = "Right", Danish = "Højre", French = "Droite", Italian = "Destra", German = "Rechts", Spanish = "Derecha",
            Portuguese = "Direita", Polish = "Prawo", Turkish = "Sağ", Indonesian = "Kanan", Malay = "Kanan",
            Russian = "Вправо", Ukrainian = "Праворуч", Arabic = "يمين", Farsi = "راست",
            Japanese = "右", Korean = "오른쪽", ChineseSimplified = "右", ChineseTraditional = "右",
        },
        new("CONTROL_PLAYER_USE")
        {
            English = "Use", Danish = "Brug", French = "Utiliser", Italian = "Usa", German = "Benutzen", Spanish = "Usar",
            Portuguese = "Usar", Polish = "Użyj", Turkish = "Kullan", Indonesian = "Gunakan", Malay = "Guna",
            Russian = "Использовать", Ukrainian = "Використати", Arabic = "استخدام", Farsi = "استفاده",
            Japanese = "使う", Korean = "사용", ChineseSimplified = "使用", ChineseTraditional = "使用",
        },
        new("CONTROL_PLAYER_ATTACK")
        {
            English = "Attack", Danish = "Angrib", French = "Attaquer", Italian = "Attacca", German = "Angreifen", Spanish = "Atacar",
            Portuguese = "Atacar", Polish = "Atakuj", Turkish = "Saldır", Indonesian = "Serang", Malay = "Serang",
            Russian = "Атаковать", Ukrainian = "Атакувати", Arabic = "هجوم", Farsi = "حمله",
            Japanese = "攻撃", Korean = "공격", ChineseSimplified = "攻击", ChineseTraditional = "攻擊",
        },
        new("CONTROL_PLAYER_DODGE")
        {
            English = "Dodge", Danish = "Undvig", French = "Esquiver", Italian = "Schiva", German = "Ausweichen", Spanish = "Esquivar",
            Portuguese = "Esquivar", Polish = "Unik", Turkish = "Kaçın", Indonesian = "Menghindar", Malay = "Elak",
            Russian = "Уклониться", Ukrainian = "Ухилитися", Arabic = "مراوغة", Farsi = "جاخالی",
            Japanese = "よける", Korean = "회피", ChineseSimplified = "闪避", ChineseTraditional = "閃避",
        },
        new("CONTROL_INVENTORY_OPEN")
        {
            English = "Bag", Danish = "Taske", French = "Sac", Italian = "Borsa", German = "Tasche", Spanish = "Bolsa",
            Portuguese = "Bolsa", Polish = "Torba", Turkish = "Çanta", Indonesian = "Tas", Malay = "Beg",
            Russian = "Сумка", Ukrainian = "Сумка", Arabic = "الحقيبة", Farsi = "کیف",
            Japanese = "かばん", Korean = "가방", ChineseSimplified = "背包", ChineseTraditional = "背包",
        },
        new("CONTROL_MENU_PAUSE")
        {
            English = "Pause", Danish = "Pause", French = "Pause", Italian = "Pausa", German = "Pause", Spanish = "Pausa",
            Portuguese = "Pausa", Polish = "Pauza", Turkish = "Duraklat", Indonesian = "Jeda", Malay = "Jeda",
            Russian = "Пауза", Ukrainian = "Пауза", Arabic = "إيقاف مؤقت", Farsi = "مکث",
            Japanese = "ポーズ", Korean = "일시 정지", ChineseSimplified = "暂停", ChineseTraditional = "暫停",
        },
        new("CONTROL_CANCEL")
        {
            English = "Cancel", Danish = "Annuller", French = "Annuler", Italian = "Annulla", German = "Abbrechen", Spanish = "Cancelar",
            Portuguese = "Cancelar", Polish = "Anuluj", Turkish = "İptal", Indonesian = "Batal", Malay = "Batal",
            Russian = "Отмена", Ukrainian = "Скасувати", Arabic = "إلغاء", Farsi = "لغو",
            Japanese = "キャンセル", Korean = "취소", ChineseSimplified = "取消", ChineseTraditional = "取消",
        },
        new("CONTROL_SCREENSHOT")
        {
            English = "Take a picture", Danish = "Tag et billede", French = "Prendre une photo", Italian = "Scatta una foto", German = "Bild aufnehmen", Spanish = "Hacer una foto",
            Portuguese = "Tirar uma foto", Polish = "Zrób zdjęcie", Turkish = "Fotoğraf çek", Indonesian = "Ambil gambar", Malay = "Ambil gambar",
            Russian = "Сделать снимок", Ukrainian = "Зробити знімок", Arabic = "التقاط صورة", Farsi = "گرفتن عکس",
            Japanese = "写真を撮る", Korean = "사진 찍기", ChineseSimplified = "拍照", ChineseTraditional = "拍照",
        },
        new("CONTROL_TAP")
        {
            English = "Tap", Danish = "Tryk", French = "Toucher", Italian = "Tocca", German = "Tippen", Spanish = "Tocar",
            Portuguese = "Tocar", Polish = "Dotknij", Turkish = "Dokun", Indonesian = "Ketuk", Malay = "Ketik",
            Russian = "Коснуться", Ukrainian = "Торкнутися", Arabic = "نقر", Farsi = "ضربه",
            Japanese = "タップ", Korean = "탭", ChineseSimplified = "轻触", ChineseTraditional = "輕觸",
        },
    ];
}
