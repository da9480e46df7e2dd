@echo off
rem Starts the game. Arguments go to the game: play --help
where dotnet >nul 2>nul || (echo This needs the .NET 10 SDK: https://dotnet.microsoft.com/download & exit /b 1)
set DOTNET_CLI_TELEMETRY_OPTOUT=1
set DOTNET_NOLOGO=1

rem Built only when something has changed since the last time.
set BUILT=%~dp0src\Desktop\bin\Release\built
powershell -NoProfile -Command "$b = Get-Item '%BUILT%' -ErrorAction SilentlyContinue; if (-not $b -or (Get-ChildItem ('src', 'Directory.Build.props', 'Directory.Packages.props', 'global.json' | ForEach-Object { '%~dp0' + $_ }) -Recurse | Where-Object { $_.LastWriteTime -gt $b.LastWriteTime -and $_.FullName -notmatch '\\(bin|obj)(\\|$)' } | Select-Object -First 1)) { exit 1 }" >nul 2>nul
if errorlevel 1 (
  echo Building the game. The first time this takes some minutes.
  dotnet build "%~dp0src\Desktop" -c Release -v q -clp:ErrorsOnly || exit /b 1
  type nul > "%BUILT%"
)
dotnet "%~dp0src\Desktop\bin\Release\net10.0\LastOrders.Desktop.dll" %*
