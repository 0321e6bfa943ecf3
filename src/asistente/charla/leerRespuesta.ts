import { comoRegistro, esRegistro } from '../../base/registro.ts';
import type { Mesa, Pieza } from '../../reglas/piezas/tipos.ts';
import type { AccionIA, ConsultaIA, RespuestaIA } from '../../state/ia/tipos.ts';

/** Una respuesta ya revisada: lo que no venía como debe cuenta como si faltara. */
export interface RespuestaLeida {
  ok: true;
  texto: string;
  /** Lo que el modelo quiere que la página busque antes de contestar. */
  consulta: ConsultaIA | null;
  accion: AccionIA | null;
  ordenesExtra: AccionIA[];
  /** Nunca viene sin piezas. */
  mesa: (Pick<Mesa, 'titulo'> & { piezas: readonly Pieza[] }) | null;
  /** Pregunta si puede contestar con algo que no está en la tienda. */
  esperaUnSi: boolean;
}

const comoTexto = (valor: unknown): string => (typeof valor === 'string' ? valor : '');
/** Un modelo a veces adorna, y aquí se verían los asteriscos. "# | Producto" es una tabla, y "****1234" una tarjeta. */
const paraLeer = (valor: unknown): string =>
  comoTexto(valor)
    .replace(/(?<!\*)\*{2,3}(?!\*)/g, '')
    .replace(/^[ \t]*#{1,6}[ \t]+(?![ \t|])/gm, '');
const comoLista = (valor: unknown): unknown[] => (Array.isArray(valor) ? valor : []);

function leerAccion(valor: unknown): AccionIA | null {
  if (!esRegistro(valor) || !comoTexto(valor.herramienta)) return null;
  return {
    herramienta: comoTexto(valor.herramienta),
    argumentos: comoRegistro(valor.argumentos),
    id: comoTexto(valor.id) || null,
  };
}

function leerConsulta(valor: unknown): ConsultaIA | null {
  if (!esRegistro(valor) || !comoTexto(valor.nombre)) return null;
  return { nombre: comoTexto(valor.nombre), argumentos: comoRegistro(valor.argumentos) };
}

/** Los campos de una pieza que se dibujan tal cual; los demás los revisa quien la calcula. */
const TEXTOS_DE_PIEZA = ['texto', 'nombre', 'vista'];

function leerPieza(valor: unknown): Pieza[] {
  if (!esRegistro(valor) || !comoTexto(valor.tipo)) return [];
  if (valor.tipo === 'nota' && !comoTexto(valor.texto).trim()) return [];
  const campos = Object.entries(valor).flatMap(([campo, dato]) => {
    if (!TEXTOS_DE_PIEZA.includes(campo)) return [[campo, dato]];
    return typeof dato === 'string' ? [[campo, paraLeer(dato)]] : [];
  });
  return [Object.fromEntries(campos) as unknown as Pieza];
}

function leerMesa(valor: unknown): RespuestaLeida['mesa'] {
  if (!esRegistro(valor)) return null;
  const piezas = comoLista(valor.piezas).flatMap(leerPieza);
  return piezas.length > 0 ? { titulo: paraLeer(valor.titulo).trim() || 'Lo que pediste', piezas } : null;
}

/** La escribe un modelo: un texto que no es texto tiraría la ventana entera, con el mostrador adentro. */
export const leerRespuesta = (respuesta: RespuestaIA): RespuestaLeida => ({
  ok: true,
  texto: paraLeer(respuesta.texto),
  consulta: respuesta.tipo === 'requiere_consulta' ? leerConsulta(respuesta.consulta) : null,
  accion: leerAccion(respuesta.accion),
  ordenesExtra: comoLista(respuesta.ordenesExtra).flatMap((orden) => leerAccion(orden) ?? []),
  mesa: leerMesa(respuesta.mesa),
  esperaUnSi: respuesta.motivoFin === 'confirmar_externo',
});
