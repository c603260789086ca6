@rem Starts the application with the given files and folders.
@setlocal
@rem Who double-clicks this starts it here, and an update could not exchange the folder in which a process runs.
@rem With arguments it stays: they may be paths that begin here.
@if "%~1"=="" if /i "%cd%\"=="%~dp0" cd ..
@node "%~dp0main.mjs" %*
