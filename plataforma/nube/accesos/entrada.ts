import type { Acceso } from '../../../src/base/tipos/accesos.ts';
import { LIMITES_ACCESO } from '../../../src/reglas/accesos/accesos.datos.ts';
import { esCorreoValido, minusculasRecortadas } from '../../../src/reglas/accesos/campos.ts';
import { correosDelDueno } from '../../../src/reglas/caja/avisosDueno.ts';
import { abrirSesion, type Contexto, estaActivo, type Operacion, presentar, texto } from './contexto.ts';
import { correoConCodigo, correoDeAfuera, correoDeBloqueo, minutos } from './correos.ts';
import { negar, negarBloqueado, negarDatos, negarEntrada } from './negativas.ts';
import { esLaContrasena, huella, inventarCodigo } from './secretos.ts';

/** Encuentra de quién es la contraseña, sin que nadie diga su nombre. */
async function buscar({ registros }: Contexto, contrasena: string, candidatos: Acceso[]) {
  const pruebas = await Promise.all(
    candidatos.map(async (acceso) => {
      const { propia, temporal } = registros.contrasenas(acceso.id);
      if (await esLaContrasena(contrasena, propia)) return { acceso, temporal: null };
      return (await esLaContrasena(contrasena, temporal)) ? { acceso, temporal } : null;
    }),
  );
  return pruebas.find((prueba) => prueba !== null) ?? null;
}

export const entrar: Operacion = async (contexto) => {
  const { registros, datos, ahora, uid } = contexto;
  const candidatos = registros.accesos().filter((acceso) => estaActivo(acceso) && acceso.tieneContrasena);
  if (candidatos.length === 0) throw negar('SinAccesos');
  const antes = registros.intentos(uid);
  if (antes.hasta > ahora) throw negarBloqueado(antes.hasta);

  // Las cajas en uso llevan cada una su cuenta: nadie de fuera puede cerrar el mostrador.
  const deAfuera = !registros.esDeCasa(uid);
  if (deAfuera && !registros.contar('deAfuera', '', ahora)) throw negar('MuchosDeAfuera');

  // Se cuenta antes de comparar: un corte a medio camino no regala intentos.
  const fallos = (antes.hasta > 0 ? 0 : antes.fallos) + 1;
  const agotado = fallos >= LIMITES_ACCESO.intentos;
  const hasta = agotado ? ahora + LIMITES_ACCESO.bloqueoMs : 0;
  registros.confirmar([registros.ponerIntentos(uid, { fallos, hasta })]);

  const encontrado = await buscar(contexto, texto(datos.contrasena), candidatos);
  if (!encontrado) {
    if (deAfuera) avisarDeAfuera(contexto);
    if (!agotado) throw negarEntrada(LIMITES_ACCESO.intentos - fallos);
    avisarBloqueo(contexto);
    throw negarBloqueado(hasta);
  }
  if (deAfuera) registros.descontar('deAfuera', '', ahora);
  const { acceso, temporal } = encontrado;
  if (temporal && temporal.hasta <= ahora) {
    registros.confirmar([registros.ponerIntentos(uid, antes)]); // la conocía: no estaba adivinando
    throw negar('TemporalVencida');
  }
  const { pase, escrituras } = abrirSesion(contexto, acceso.id, temporal ? 'temporal' : 'contrasena');
  const contrasenas = registros.contrasenas(acceso.id);
  // Entrar perdona los fallos de antes, pero no sin fin: quien sabe la suya probaría entre una y otra todas las ajenas.
  const perdona = antes.fallos === 0 || registros.contar('perdon', uid, ahora);
  registros.confirmar([
    ...escrituras,
    registros.ponerIntentos(uid, perdona ? { fallos: 0, hasta: 0 } : antes),
    // Quien entra con la suya ya no necesita la que le mandaron.
    ...(temporal ? [] : [registros.ponerContrasenas(acceso.id, { ...contrasenas, temporal: null })]),
    registros.ponerAcceso({
      ...acceso,
      debeCambiar: temporal !== null,
      ultimaEntrada: new Date(ahora),
    }),
    registros.evento('entrada', ahora, { nombre: acceso.nombre }),
  ]);
  return { acceso: { ...presentar(acceso), debeCambiar: temporal !== null }, sesion: pase };
};

function avisarBloqueo(contexto: Contexto): void {
  contexto.registros.confirmar([contexto.registros.evento('bloqueo', contexto.ahora)]);
  avisarAlDueno(contexto, correoDeBloqueo);
}

/** Al llegar al tope, una vez al día. */
function avisarDeAfuera(contexto: Contexto): void {
  const { registros, ahora } = contexto;
  if (registros.cabe('deAfuera', '', ahora) || !registros.contar('avisoDeAfuera', '', ahora)) return;
  registros.confirmar([
    registros.evento('bloqueo', ahora, { detalle: 'en computadoras nuevas o desactivadas' }),
  ]);
  avisarAlDueno(contexto, correoDeAfuera);
}

function avisarAlDueno({ registros, buzon }: Contexto, escribir: typeof correoDeBloqueo): void {
  const { correo, negocio } = registros.identidad();
  try {
    for (const para of correosDelDueno(registros.accesos(), correo)) {
      buzon.entregar(escribir(para, negocio || 'tu tienda'));
    }
  } catch (error) {
    // El bloqueo vale aunque el aviso no salga.
    console.error('[accesos] No salió el aviso de bloqueo:', (error as Error).message);
  }
}

const activoPorCorreo = ({ registros }: Contexto, correo: string) =>
  registros
    .accesos()
    .find((acceso) => estaActivo(acceso) && acceso.correo !== '' && acceso.correo === correo);

/** Contesta siempre lo mismo: preguntar no revela qué correos son de la tienda. */
export const recuperar: Operacion = (contexto) => {
  const { registros, buzon, datos, ahora } = contexto;
  const correo = minusculasRecortadas(datos.correo);
  if (!esCorreoValido(correo)) throw negarDatos('Ese correo no es una dirección válida.');
  if (!registros.contar('codigo', correo, ahora)) throw negar('DemasiadosCodigos');
  const acceso = activoPorCorreo(contexto, correo);
  if (acceso) {
    const codigo = inventarCodigo();
    const guardado = {
      huella: huella(correo + codigo),
      hasta: ahora + LIMITES_ACCESO.codigoMs,
      intentos: 0,
    };
    registros.confirmar([
      registros.ponerCodigo(acceso.id, guardado),
      registros.evento('codigo', ahora, { nombre: acceso.nombre }),
    ]);
    buzon.entregar(correoConCodigo(correo, codigo));
  }
  return {
    mensaje: `Si ${correo} es de alguien de esta tienda, le llegó un código de ${LIMITES_ACCESO.codigoDigitos} cifras. Ábrelo, toca «Mostrar código» y escríbelo aquí. Vale ${minutos(LIMITES_ACCESO.codigoMs)} minutos.`,
  };
};

export const verificarCodigo: Operacion = (contexto) => {
  const { registros, datos, ahora, uid } = contexto;
  const correo = minusculasRecortadas(datos.correo);
  // Se cuenta por el correo escrito, sea o no de alguien: la negativa no revela cuáles son de la tienda.
  const aqui = `${correo} ${uid}`;
  if (!registros.cabe('codigoMaloAqui', aqui, ahora) || !registros.cabe('codigoMalo', correo, ahora)) {
    throw negar('DemasiadosErrores');
  }
  const acceso = activoPorCorreo(contexto, correo);
  const codigo = acceso && registros.codigo(acceso.id);
  const vale = codigo && codigo.hasta > ahora && codigo.intentos < LIMITES_ACCESO.codigoIntentos;
  if (!vale || codigo.huella !== huella(correo + texto(datos.codigo))) {
    registros.contar('codigoMaloAqui', aqui, ahora);
    registros.contar('codigoMalo', correo, ahora);
    if (vale) {
      registros.confirmar([registros.ponerCodigo(acceso.id, { ...codigo, intentos: codigo.intentos + 1 })]);
    }
    throw negar('CodigoInvalido');
  }
  const { pase, escrituras } = abrirSesion(contexto, acceso.id, 'codigo');
  registros.confirmar([
    ...escrituras,
    registros.quitarCodigo(acceso.id),
    registros.ponerIntentos(uid, { fallos: 0, hasta: 0 }),
    registros.ponerAcceso({ ...acceso, ultimaEntrada: new Date(ahora) }),
    registros.evento('recuperacion', ahora, { nombre: acceso.nombre }),
  ]);
  return { acceso: presentar(acceso), sesion: pase, recuperacion: true };
};

/** Borra el pase sin preguntar nada: también sirve para el de una ventana que ya no existe. */
export const salir: Operacion = ({ registros, datos }) => {
  if (registros.sesion(datos.sesion)) registros.confirmar([registros.quitarSesion(datos.sesion)]);
  return {};
};
