import type {
  AvanceDeteccion,
  ConexionRed,
  HallazgoAparatos,
  ResultadoAparato,
} from '../../base/tipos/aparatos.ts';
import { ajustarAparato, leerAjustesAparatos } from './ajustes.ts';
import { conexionCajon, conexionTicketera, pedidoBascula, queFaltaAlAparato } from './listos.ts';
import { PUERTO_DE_RED } from './opciones.datos.ts';
import { type FallaDeAparato, pedirAAparatos, puenteAparatos } from './puente.ts';
import { reportarSiFalla } from './reportes.ts';
import type { AjustesAparatos, AjustesTicketera } from './sanearAjustes.ts';

/** Todo lo que se le puede pedir a un aparato, menos imprimir. */

export const faltaConfigurar = (
  aparato: keyof AjustesAparatos,
  ajustes: AjustesAparatos,
): FallaDeAparato | null => {
  const detalle = queFaltaAlAparato(aparato, ajustes);
  return detalle ? { ok: false, codigo: 'FaltaConfigurar', detalle } : null;
};

const NADA: HallazgoAparatos = {
  puertos: [],
  impresoras: [],
  usbSinInstalar: [],
  problemas: [],
  serie: true,
  simulados: false,
};

/** Lo que hay conectado ahora; si no se pudo ver, vacío. */
export async function buscarAparatos(): Promise<ResultadoAparato & HallazgoAparatos> {
  const respuesta = await pedirAAparatos('buscar');
  return { ...NADA, ...respuesta };
}

export async function abrirCajonDeDinero(ajustes = leerAjustesAparatos()): Promise<ResultadoAparato> {
  const pedido = { conexion: conexionCajon(ajustes), pin: ajustes.cajon.pin };
  const resultado = faltaConfigurar('cajon', ajustes) ?? (await pedirAAparatos('cajon', pedido));
  return reportarSiFalla('cajon')(resultado);
}

/** La misma frase en cada tabla de letras, para ver cuál le sirve a la ticketera. */
export async function imprimirPaginasPrueba(ajustes = leerAjustesAparatos()) {
  const conexion = conexionTicketera(ajustes.ticketera);
  const resultado = faltaConfigurar('ticketera', ajustes) ?? (await pedirAAparatos('paginas', { conexion }));
  return reportarSiFalla('ticketera')(resultado);
}

export async function reconocerTicketera(ajustes = leerAjustesAparatos()) {
  const resultado = faltaConfigurar('ticketera', ajustes) ?? (await reconocerConexion(ajustes.ticketera));
  return reportarSiFalla('ticketera')(resultado);
}

/** Pregunta a una ticketera que todavía no es la de la tienda. */
export const reconocerConexion = (ticketera: AjustesTicketera) =>
  pedirAAparatos('reconocer', { conexion: conexionTicketera(ticketera) });

/** Corre algo mientras la computadora cuenta cómo va. */
export async function conAvance<T>(
  alProgreso: ((avance: AvanceDeteccion) => void) | undefined,
  hacer: () => Promise<T>,
): Promise<T> {
  const dejarDeOir = alProgreso && puenteAparatos()?.alBuscar?.(alProgreso);
  try {
    return await hacer();
  } finally {
    dejarDeOir?.();
  }
}

/** Prueba cada forma de pedir el peso en el puerto o la dirección de la báscula. */
export async function buscarBasculaConectada(
  ajustes = leerAjustesAparatos(),
  alProgreso?: (avance: AvanceDeteccion) => void,
) {
  const { conexion, unidad } = pedidoBascula(ajustes.bascula);
  const buscar = () => pedirAAparatos('buscarBascula', { conexion, unidad });
  const falta = conexion.tipo === 'red' ? !conexion.host && 'FaltaDireccion' : !conexion.com && 'FaltaPuerto';
  const resultado = falta ? ({ ok: false, codigo: falta } as const) : await conAvance(alProgreso, buscar);
  return reportarSiFalla('bascula')(resultado);
}

export async function pesarAhora(ajustes = leerAjustesAparatos()) {
  const resultado =
    faltaConfigurar('bascula', ajustes) ?? (await pedirAAparatos('pesar', pedidoBascula(ajustes.bascula)));
  return reportarSiFalla('bascula')(resultado);
}

export const probarDireccion = (conexion: ConexionRed) => pedirAAparatos('probarRed', conexion);

export const usarTicketeraEnRed = (host: string): AjustesAparatos =>
  ajustarAparato('ticketera', { activa: true, conexion: 'red', host, puerto: PUERTO_DE_RED });

/** Instala en Windows la ticketera de ese puerto USB, y la deja puesta. */
export async function instalarTicketeraUSB(puerto: string) {
  const resultado = await pedirAAparatos('instalar', { puerto });
  if (resultado.ok) {
    const { impresora } = resultado;
    ajustarAparato('ticketera', { activa: true, conexion: 'windows', impresora, grafico: false });
  }
  return resultado;
}
