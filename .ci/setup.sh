# Sourced by ./play and ./check. Checks for the .NET SDK and installs missing system libraries.

if [ -z "$(dotnet --list-sdks 2>/dev/null | grep -E '^[1-9][0-9]+\.')" ]; then
    echo "Vimbrel needs the .NET 10 SDK: install it from https://dotnet.microsoft.com/download and run this again." >&2
    exit 1
fi
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_SKIP_WORKLOAD_INTEGRITY_CHECK=1

# Debian keeps ldconfig in /sbin, which isn't in an ordinary user's PATH. A system without ldconfig can't tell what is missing.
has_library() {
    local known
    known=$(PATH=$PATH:/usr/sbin:/sbin ldconfig -p 2>/dev/null) || return 0
    [[ "$known" == *"$1"* ]]
}

# OpenGL and ICU are part of Windows and macOS. On Linux they are separate packages.
if [ "$(uname -s)" = Linux ]; then
    missing=""
    has_library libEGL.so.1 || missing="$missing libegl1"
    has_library libGL.so.1 || missing="$missing libgl1"
    # libicu-dev is used because the name of the library's own package contains a version number.
    has_library libicuuc.so || missing="$missing libicu-dev"
    if [ -n "$missing" ]; then
        if command -v apt-get >/dev/null; then
            install="apt-get install -y --no-install-recommends$missing"
        elif command -v dnf >/dev/null; then
            install="dnf install -y mesa-libEGL mesa-libGL libicu"
        elif command -v pacman >/dev/null; then
            install="pacman -S --needed --noconfirm libglvnd mesa icu"
        elif command -v zypper >/dev/null; then
            install="zypper --non-interactive install Mesa-libEGL1 Mesa-libGL1 libicu-devel"
        else
            echo "Vimbrel needs these libraries, please install them with your system's package manager:$missing" >&2
            exit 1
        fi
        as_root=$([ "$(id -u)" -eq 0 ] || echo "sudo -n")
        if $as_root true 2>/dev/null; then
            echo "Installing what the game needs:$missing"
            case "$install" in apt-get*) $as_root apt-get update -qq >/dev/null 2>&1 || true ;; esac
            $as_root env DEBIAN_FRONTEND=noninteractive $install >/dev/null 2>&1 && missing=""
        fi
        if [ -n "$missing" ]; then
            run=$(command -v sudo >/dev/null && echo ": sudo" || echo " as root:")
            echo "Vimbrel needs some system libraries, please run$run $install" >&2
            exit 1
        fi
    fi
fi
