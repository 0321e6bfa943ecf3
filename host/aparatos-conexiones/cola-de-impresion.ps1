# Habla con la cola de impresión de Windows. Lee un renglón por petición, "número|campos", y contesta
# "número|respuesta". Los nombres y los bytes viajan en base64.
# Corre en Windows PowerShell 5.1, que es el que trae todo Windows.

$ErrorActionPreference = 'Stop'
$ProgressPreference = 'SilentlyContinue'

Add-Type -TypeDefinition @'
using System;
using System.Runtime.InteropServices;

public static class ColaDeTarvi {
  [StructLayout(LayoutKind.Sequential)]
  struct Documento {
    [MarshalAs(UnmanagedType.LPWStr)] public string Nombre;
    [MarshalAs(UnmanagedType.LPWStr)] public string Archivo;
    [MarshalAs(UnmanagedType.LPWStr)] public string Tipo;
  }

  [DllImport("winspool.drv", SetLastError = true, CharSet = CharSet.Unicode, ExactSpelling = true)]
  static extern bool OpenPrinterW(string impresora, out IntPtr cola, IntPtr opciones);
  [DllImport("winspool.drv", SetLastError = true, ExactSpelling = true)]
  static extern int StartDocPrinterW(IntPtr cola, int nivel, ref Documento documento);
  [DllImport("winspool.drv", SetLastError = true, ExactSpelling = true)]
  static extern bool StartPagePrinter(IntPtr cola);
  [DllImport("winspool.drv", SetLastError = true, ExactSpelling = true)]
  static extern bool WritePrinter(IntPtr cola, byte[] bytes, int cuantos, out int escritos);
  [DllImport("winspool.drv", SetLastError = true, ExactSpelling = true)]
  static extern bool EndPagePrinter(IntPtr cola);
  [DllImport("winspool.drv", SetLastError = true, ExactSpelling = true)]
  static extern bool EndDocPrinter(IntPtr cola);
  [DllImport("winspool.drv", SetLastError = true, ExactSpelling = true)]
  static extern bool ClosePrinter(IntPtr cola);

  const int TipoNoAceptado = 1804;

  public static string Imprimir(string impresora, byte[] bytes) {
    IntPtr cola;
    if (!OpenPrinterW(impresora, out cola, IntPtr.Zero)) return Falla("ABRIR");
    try {
      int trabajo = Empezar(cola, "RAW");
      // Los controladores de la versión 4 no aceptan RAW; con este tipo los bytes también llegan intactos.
      if (trabajo == 0 && Marshal.GetLastWin32Error() == TipoNoAceptado) trabajo = Empezar(cola, "XPS_PASS");
      if (trabajo == 0) return Falla("DOC");
      try {
        return Escribir(cola, bytes) ?? "OK:" + trabajo;
      } finally {
        EndDocPrinter(cola);
      }
    } finally {
      ClosePrinter(cola);
    }
  }

  static int Empezar(IntPtr cola, string tipo) {
    Documento documento = new Documento { Nombre = "Tarvi", Archivo = null, Tipo = tipo };
    return StartDocPrinterW(cola, 1, ref documento);
  }

  static string Escribir(IntPtr cola, byte[] bytes) {
    if (!StartPagePrinter(cola)) return Falla("PAGINA");
    int escritos;
    string falla = WritePrinter(cola, bytes, bytes.Length, out escritos) ? null : Falla("ESCRIBIR");
    EndPagePrinter(cola);
    if (falla != null) return falla;
    return escritos < bytes.Length ? "CORTO:" + escritos : null;
  }

  static string Falla(string paso) {
    return paso + ":" + Marshal.GetLastWin32Error();
  }
}
'@

# Sin esta parte de .NET se imprime igual; solo no se sabe cómo está la cola.
$hayColas = $true
try { Add-Type -AssemblyName System.Printing } catch { $hayColas = $false }

function DeBase64([string]$texto) {
  [Text.Encoding]::UTF8.GetString([Convert]::FromBase64String($texto))
}

function EnBase64([string]$texto) {
  [Convert]::ToBase64String([Text.Encoding]::UTF8.GetBytes($texto))
}

function EnJson($datos) {
  EnBase64 (ConvertTo-Json -InputObject $datos -Compress -Depth 4)
}

function BuscarCola([string]$nombre) {
  $cola = (New-Object System.Printing.LocalPrintServer).GetPrintQueue($nombre)
  $cola.Refresh()
  $cola
}

function BuscarTrabajo([string]$nombre, [string]$numero) {
  (BuscarCola $nombre).GetJob([int]$numero)
}

function DecirEstado([string]$nombre) {
  try {
    $cola = BuscarCola $nombre
    $estado = [ordered]@{
      fueraDeLinea = $cola.IsOffline
      sinPapel     = $cola.IsOutOfPaper
      error        = $cola.IsInError
      noDisponible = $cola.IsNotAvailable
      pausada      = $cola.IsPaused
      atorado      = $cola.IsPaperJammed
      tapaAbierta  = $cola.IsDoorOpened
      trabajos     = $cola.NumberOfJobs
      estado       = [string]$cola.QueueStatus
    }
    'EST:' + (ConvertTo-Json -InputObject $estado -Compress)
  } catch { 'EST:{}' }
}

function DecirSiSigue([string]$nombre, [string]$numero) {
  if (-not $hayColas) { return 'NOSE' }
  try {
    # Hay impresoras que guardan en la cola lo que ya imprimieron.
    if ((BuscarTrabajo $nombre $numero).IsPrinted) { 'SALIO' } else { 'SIGUE' }
  } catch { 'SALIO' }
}

function Cancelar([string]$nombre, [string]$numero) {
  if (-not $hayColas) { return 'NOSE' }
  try {
    $trabajo = BuscarTrabajo $nombre $numero
    # Windows reparte los números otra vez: este puede ser ya de otro programa.
    if ($trabajo.Name -eq 'Tarvi') { $trabajo.Cancel() }
    'OK'
  } catch { 'SALIO' }
}

function DecirProblemas {
  try {
    $clases = 'Ports', 'Printer', 'USB', 'PrintQueue'
    $nombres = 'serial|serie|COM|USB-SERIAL|CH340|PL2303|CP210|FTDI|printer|impresora'
    $malos = @(Get-CimInstance Win32_PnPEntity |
        Where-Object { $_.ConfigManagerErrorCode -ne 0 -and ($clases -contains $_.PNPClass -or $_.Name -match $nombres) } |
        Select-Object -First 15 |
        ForEach-Object {
          @{ Name = $_.Name; PNPDeviceID = $_.PNPDeviceID; ConfigManagerErrorCode = $_.ConfigManagerErrorCode }
        })
    'DIS:' + (EnJson $malos)
  } catch { 'DIS:' }
}

function DecirIdentidad([string]$nombre) {
  try {
    $datos = if ($nombre -match '^COM\d+$') { ConocerPuerto $nombre } else { ConocerImpresora $nombre }
    if ($null -eq $datos) { 'IDN:' } else { 'IDN:' + (EnJson $datos) }
  } catch { 'IDN:' }
}

function ConocerPuerto([string]$com) {
  $aparato = Get-CimInstance Win32_PnPEntity |
    Where-Object { $_.Name -and $_.Name.ToUpper().Contains("($($com.ToUpper()))") } |
    Select-Object -First 1
  if ($null -eq $aparato) { return }
  $controlador = Get-CimInstance Win32_PnPSignedDriver |
    Where-Object { $_.DeviceID -eq $aparato.PNPDeviceID } |
    Select-Object -First 1
  [ordered]@{
    nombre      = $aparato.Name
    fabricante  = $aparato.Manufacturer
    id          = $aparato.PNPDeviceID
    servicio    = $aparato.Service
    clase       = $aparato.PNPClass
    estado      = $aparato.Status
    error       = $aparato.ConfigManagerErrorCode
    controlador = $controlador.DeviceName
    version     = $controlador.DriverVersion
    proveedor   = $controlador.DriverProviderName
    fecha       = [string]$controlador.DriverDate
  }
}

# Los nombres se comparan enteros: como filtro, uno con "*" encontraría la impresora de otro.
function ConocerImpresora([string]$nombre) {
  $impresora = Get-Printer | Where-Object { $_.Name -eq $nombre } | Select-Object -First 1
  if ($null -eq $impresora) { return }
  $controlador = Get-PrinterDriver | Where-Object { $_.Name -eq $impresora.DriverName } | Select-Object -First 1
  $puerto = Get-PrinterPort | Where-Object { $_.Name -eq $impresora.PortName } | Select-Object -First 1
  [ordered]@{
    nombre             = $impresora.Name
    controlador        = $impresora.DriverName
    puerto             = $impresora.PortName
    tipo               = [string]$impresora.Type
    estado             = [string]$impresora.PrinterStatus
    versionControlador = [string]$controlador.MajorVersion
    fabricante         = $controlador.Manufacturer
    descripcionPuerto  = $puerto.Description
  }
}

function DecirInventario {
  $impresoras = @()
  $libres = @()
  $dispositivos = @()
  try {
    $puertos = @{}
    Get-PrinterPort | ForEach-Object { $puertos[$_.Name] = $_ }
    $instaladas = @(Get-Printer)
    $usados = @($instaladas | ForEach-Object { $_.PortName })
    $predeterminada = [string](Get-CimInstance Win32_Printer | Where-Object { $_.Default } | Select-Object -First 1).Name
    $impresoras = @($instaladas | ForEach-Object {
        $puerto = $puertos[[string]$_.PortName]
        [ordered]@{
          nombre         = $_.Name
          controlador    = $_.DriverName
          puerto         = $_.PortName
          predeterminada = $_.Name -eq $predeterminada
          host           = [string]$puerto.PrinterHostAddress
          puertoTcp      = [int]$puerto.PortNumber
          estado         = [string]$_.PrinterStatus
        }
      })
    $libres = @($puertos.Keys | Where-Object { $_ -match '^USB\d+$' -and $usados -notcontains $_ } | Sort-Object)
  } catch { $impresoras = @(); $libres = @() }
  try {
    $nombres = 'USB Printing Support|Compatibilidad con impresoras USB|impresora USB|Receipt|Thermal|t.rmica'
    $dispositivos = @(Get-CimInstance Win32_PnPEntity |
        Where-Object {
          $_.Present -and ($_.PNPClass -eq 'Printer' -or $_.Service -eq 'usbprint' -or
            $_.Name -match $nombres -or $_.Name -cmatch '(?<![A-Za-z])POS')
        } |
        Select-Object -First 12 |
        ForEach-Object { [ordered]@{ nombre = $_.Name; id = $_.PNPDeviceID; servicio = $_.Service } })
  } catch { $dispositivos = @() }
  'INV:' + (EnJson ([ordered]@{ impresoras = $impresoras; usbLibres = $libres; dispositivos = $dispositivos }))
}

function Instalar([string]$puerto) {
  if ($puerto -cnotmatch '^USB\d+$') { return 'INS:PUERTO' }
  try {
    # Todo se le manda en sus propios bytes: basta el controlador genérico, que ya viene en Windows.
    $controlador = 'Generic / Text Only'
    if (-not (Get-PrinterDriver | Where-Object { $_.Name -eq $controlador })) { Add-PrinterDriver -Name $controlador }
    $nombre = 'Ticketera (Tarvi)'
    if (Get-Printer | Where-Object { $_.Name -eq $nombre }) { $nombre = "Ticketera $puerto (Tarvi)" }
    Add-Printer -Name $nombre -DriverName $controlador -PortName $puerto
    'INS:OK:' + (EnBase64 $nombre)
  } catch {
    $mensaje = EnUnRenglon $_.Exception.Message
    if ($mensaje -match 'denied|denegado|Acceso|0x80070005') { 'INS:PERMISO' } else { "INS:ERROR:$mensaje" }
  }
}

function EnUnRenglon([string]$texto) { $texto -replace '\s+', ' ' }

function Atender([string[]]$campos) {
  switch -CaseSensitive ($campos[1]) {
    'E' { return DecirEstado (DeBase64 $campos[2]) }
    'T' { return DecirSiSigue (DeBase64 $campos[2]) $campos[3] }
    'X' { return Cancelar (DeBase64 $campos[2]) $campos[3] }
    'D' { return DecirProblemas }
    'I' { return DecirIdentidad (DeBase64 $campos[2]) }
    'L' { return DecirInventario }
    'A' { return Instalar $campos[2] }
  }
  [ColaDeTarvi]::Imprimir((DeBase64 $campos[1]), [Convert]::FromBase64String($campos[2]))
}

# No usar aquí $input: con solo nombrarlo, PowerShell se queda con los renglones que van para este ciclo.
$letras = New-Object System.Text.UTF8Encoding($false)
$entrada = New-Object System.IO.StreamReader([Console]::OpenStandardInput(), $letras)
$salida = New-Object System.IO.StreamWriter([Console]::OpenStandardOutput(), $letras)
$salida.NewLine = "`n"
$salida.AutoFlush = $true

$salida.WriteLine('LISTO')
while ($null -ne ($renglon = $entrada.ReadLine())) {
  if ($renglon.Trim() -eq '') { continue }
  $campos = $renglon.Split('|')
  try { $respuesta = [string](Atender $campos) }
  catch { $respuesta = 'ERROR:' + (EnUnRenglon $_.Exception.Message) }
  $salida.WriteLine($campos[0] + '|' + $respuesta)
}
