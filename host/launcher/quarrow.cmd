@rem Starts the application with the given files and folders.
@setlocal
@rem Who double-clicks this starts it here, and an update could not exchange the folder in which a process runs.
@if /i "%cd%\"=="%~dp0" cd ..
@node "%~dp0main.mjs" %*
