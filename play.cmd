@echo off
rem Starts the game. Arguments go to the game: play --help
cd /d "%~dp0"
where dotnet >nul 2>nul || (echo This needs the .NET 10 SDK: https://dotnet.microsoft.com/download & exit /b 1)
set DOTNET_CLI_TELEMETRY_OPTOUT=1
set DOTNET_NOLOGO=1
dotnet build src\Desktop -c Release -v q -clp:ErrorsOnly || exit /b 1
dotnet src\Desktop\bin\Release\net10.0\LastOrders.Desktop.dll %*
