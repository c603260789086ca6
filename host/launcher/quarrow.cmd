@rem Starts the application with the given files and folders.
@node "%~dp0main.mjs" %*
