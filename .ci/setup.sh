# Sourced by ./play and ./check: makes sure that the system has what the game needs.

if [ -z "$(dotnet --list-sdks 2>/dev/null | grep -E '^[1-9][0-9]+\.')" ]; then
    echo "Vimbrel needs the .NET 10 SDK: install it from your system's packages and run this again." >&2
    exit 1
fi
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

# Windows and macOS bring OpenGL and ICU along; Linux has them in packages.
if [ "$(uname -s)" = Linux ]; then
    missing=""
    # Debian keeps ldconfig in /sbin, which isn't in an ordinary user's PATH.
    has_library() { [[ "$(PATH=$PATH:/usr/sbin:/sbin ldconfig -p)" == *"$1"* ]]; }
    has_library libEGL.so.1 || missing="$missing libegl1"
    has_library libGL.so.1 || missing="$missing libgl1"
    has_library libicuuc.so || missing="$missing icu"
    if [ -n "$missing" ]; then
        as_root=""
        [ "$(id -u)" -eq 0 ] || as_root="sudo -n"
        if command -v apt-get >/dev/null 2>&1; then
            # The ICU package carries its version in its name.
            case "$missing" in *icu*)
                $as_root apt-get update -qq >/dev/null 2>&1 || true
                icu=$(apt-cache search --names-only '^libicu[0-9]+$' 2>/dev/null | sort | tail -n 1 | cut -d' ' -f1)
                missing="${missing/ icu/ ${icu:-libicu72}}" ;;
            esac
            install="apt-get install -y --no-install-recommends$missing"
        elif command -v dnf >/dev/null 2>&1; then
            install="dnf install -y mesa-libEGL mesa-libGL libicu"
        elif command -v pacman >/dev/null 2>&1; then
            install="pacman -S --needed --noconfirm libglvnd mesa icu"
        elif command -v zypper >/dev/null 2>&1; then
            install="zypper --non-interactive install Mesa-libEGL1 Mesa-libGL1 libicu-devel"
        else
            install=""
        fi
        if [ -z "$install" ]; then
            echo "Vimbrel needs these libraries, please install them with your system's package manager:$missing" >&2
            exit 1
        fi
        echo "Installing what the game needs:$missing"
        case "$install" in apt-get*) $as_root apt-get update -qq >/dev/null 2>&1 || true ;; esac
        if ! $as_root env DEBIAN_FRONTEND=noninteractive $install >/dev/null 2>&1; then
            echo "Vimbrel needs some system libraries, please run: sudo $install" >&2
            exit 1
        fi
    fi
fi
