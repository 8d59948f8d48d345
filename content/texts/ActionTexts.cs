/*
 * Lists the short labels for the hero's actions, each as an ID with its translations. The table
 * has no logic: All is filled once, when the class is first initialised, and then hands out the
 * same array on each read. The IDs are plain strings, so the compiler can't notice when one here
 * differs from one used elsewhere. Keep their exact spelling, including ACTION_PUSHPULL and
 * ACTION_EXITLEVEL, which have no underscore between their last two words.
 */
namespace Vimbrel.Content;

/// <summary>What the hero can do with the thing before him.</summary>
internal static class ActionTexts
{
    /// <summary>
    /// Every entry sets the same 19 languages, so a new action needs all of them, and a new
    /// language needs a text in each entry. Don't derive one Chinese text from the other by
    /// swapping characters: for ACTION_PICK_UP they use different words, 拾取 and 撿起. Indonesian and
    /// Malay also need their own texts, since a bag is "tas" in one and "beg" in the other. Lengths
    /// vary widely: "Kick" has 4 characters, but its French text has 22, so a label must have room
    /// for much more than the English word.
    /// </summary>
    public static Text[] All { get; } =
    [
        new("ACTION_USE")
        {
            // Labels have no full stop, and each language keeps one verb form throughout the list.
            // English, Danish, Italian, Polish and Turkish use the imperative, as in "Brug" and
            // "Usa"; French, German, Spanish, Portuguese, Russian and Ukrainian use the
            // infinitive, as in "Utiliser" and "Benutzen". Japanese has the plain form and Korean
            // the noun form in -기. A new text should follow its language's form, or it will stand
            // out among the others. Some languages must add an object: for knocking, Spanish,
            // Portuguese, Turkish and Arabic name the door.
            English = "Use", Danish = "Brug", French = "Utiliser", Italian = "Usa", German = "Benutzen", Spanish = "Usar",
            Portuguese = "Usar", Polish = "Użyj", Turkish = "Kullan", Indonesian = "Gunakan", Malay = "Guna",
            Russian = "Использовать", Ukrainian = "Використати", Arabic = "استخدام", Farsi = "استفاده",
            Japanese = "使う", Korean = "사용하기", ChineseSimplified = "使用", ChineseTraditional = "使用",
        },
        new("ACTION_USE_ITEM")
        {
            English = "Use item", Danish = "Brug genstand", French = "Utiliser l’objet", Italian = "Usa oggetto", German = "Gegenstand benutzen", Spanish = "Usar objeto",
            Portuguese = "Usar item", Polish = "Użyj przedmiotu", Turkish = "Eşyayı kullan", Indonesian = "Gunakan benda", Malay = "Guna barang",
            Russian = "Использовать предмет", Ukrainian = "Використати предмет", Arabic = "استخدام الغرض", Farsi = "استفاده از وسیله",
            Japanese = "アイテムを使う", Korean = "아이템 사용하기", ChineseSimplified = "使用物品", ChineseTraditional = "使用物品",
        },
        new("ACTION_OPEN_INVENTORY")
        {
            English = "Open bag", Danish = "Åbn taske", French = "Ouvrir le sac", Italian = "Apri la borsa", German = "Tasche öffnen", Spanish = "Abrir bolsa",
            Portuguese = "Abrir bolsa", Polish = "Otwórz torbę", Turkish = "Çantayı aç", Indonesian = "Buka tas", Malay = "Buka beg",
            Russian = "Открыть сумку", Ukrainian = "Відкрити сумку", Arabic = "فتح الحقيبة", Farsi = "باز کردن کیف",
            Japanese = "かばんを開ける", Korean = "가방 열기", ChineseSimplified = "打开背包", ChineseTraditional = "打開背包",
        },
        new("ACTION_CLOSE_INVENTORY")
        {
            English = "Close bag", Danish = "Luk taske", French = "Fermer le sac", Italian = "Chiudi la borsa", German = "Tasche schließen", Spanish = "Cerrar bolsa",
            Portuguese = "Fechar bolsa", Polish = "Zamknij torbę", Turkish = "Çantayı kapat", Indonesian = "Tutup tas", Malay = "Tutup beg",
            Russian = "Закрыть сумку", Ukrainian = "Закрити сумку", Arabic = "إغلاق الحقيبة", Farsi = "بستن کیف",
            Japanese = "かばんを閉じる", Korean = "가방 닫기", ChineseSimplified = "关闭背包", ChineseTraditional = "關閉背包",
        },
        new("ACTION_PICK_UP")
        {
            English = "Pick up", Danish = "Saml op", French = "Ramasser", Italian = "Raccogli", German = "Aufheben", Spanish = "Recoger",
            Portuguese = "Pegar", Polish = "Podnieś", Turkish = "Al", Indonesian = "Ambil", Malay = "Kutip",
            Russian = "Поднять", Ukrainian = "Підняти", Arabic = "التقاط", Farsi = "برداشتن",
            Japanese = "拾う", Korean = "줍기", ChineseSimplified = "拾取", ChineseTraditional = "撿起",
        },
        new("ACTION_EXAMINE")
        {
            English = "Examine", Danish = "Undersøg", French = "Examiner", Italian = "Esamina", German = "Untersuchen", Spanish = "Examinar",
            Portuguese = "Examinar", Polish = "Zbadaj", Turkish = "İncele", Indonesian = "Periksa", Malay = "Periksa",
            Russian = "Осмотреть", Ukrainian = "Оглянути", Arabic = "فحص", Farsi = "بررسی",
            Japanese = "調べる", Korean = "살펴보기", ChineseSimplified = "查看", ChineseTraditional = "查看",
        },
        new("ACTION_TALK")
        {
            English = "Talk", Danish = "Tal", French = "Parler", Italian = "Parla", German = "Reden", Spanish = "Hablar",
            Portuguese = "Falar", Polish = "Rozmawiaj", Turkish = "Konuş", Indonesian = "Bicara", Malay = "Bercakap",
            Russian = "Говорить", Ukrainian = "Говорити", Arabic = "تحدّث", Farsi = "گفتگو",
            Japanese = "話す", Korean = "말하기", ChineseSimplified = "交谈", ChineseTraditional = "交談",
        },
        new("ACTION_KNOCK")
        {
            English = "Knock", Danish = "Bank på", French = "Frapper", Italian = "Bussa", German = "Anklopfen", Spanish = "Llamar a la puerta",
            Portuguese = "Bater à porta", Polish = "Zapukaj", Turkish = "Kapıyı çal", Indonesian = "Ketuk", Malay = "Ketuk",
            Russian = "Постучать", Ukrainian = "Постукати", Arabic = "طرق الباب", Farsi = "در زدن",
            Japanese = "ノックする", Korean = "두드리기", ChineseSimplified = "敲门", ChineseTraditional = "敲門",
        },
        new("ACTION_KICK")
        {
            English = "Kick", Danish = "Spark", French = "Donner un coup de pied", Italian = "Calcia", German = "Treten", Spanish = "Patear",
            Portuguese = "Chutar", Polish = "Kopnij", Turkish = "Tekmele", Indonesian = "Tendang", Malay = "Tendang",
            Russian = "Пнуть", Ukrainian = "Копнути", Arabic = "ركل", Farsi = "لگد زدن",
            Japanese = "蹴る", Korean = "차기", ChineseSimplified = "踢", ChineseTraditional = "踢",
        },
        new("ACTION_PUSHPULL")
        {
            English = "Push or pull", Danish = "Skub eller træk", French = "Pousser ou tirer", Italian = "Spingi o tira", German = "Schieben oder ziehen", Spanish = "Empujar o tirar",
            Portuguese = "Empurrar ou puxar", Polish = "Pchnij lub pociągnij", Turkish = "İt veya çek", Indonesian = "Dorong atau tarik", Malay = "Tolak atau tarik",
            Russian = "Толкать или тянуть", Ukrainian = "Штовхати або тягти", Arabic = "دفع أو سحب", Farsi = "هل دادن یا کشیدن",
            Japanese = "押す・引く", Korean = "밀기·당기기", ChineseSimplified = "推或拉", ChineseTraditional = "推或拉",
        },
        new("ACTION_EXITLEVEL")
        {
            English = "Leave", Danish = "Gå ud", French = "Sortir", Italian = "Esci", German = "Hinausgehen", Spanish = "Salir",
            Portuguese = "Sair", Polish = "Wyjdź", Turkish = "Çık", Indonesian = "Keluar", Malay = "Keluar",
            Russian = "Выйти", Ukrainian = "Вийти", Arabic = "خروج", Farsi = "خروج",
            Japanese = "出る", Korean = "나가기", ChineseSimplified = "离开", ChineseTraditional = "離開",
        },
    ];
}
