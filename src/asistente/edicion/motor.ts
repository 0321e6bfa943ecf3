/*
 * Carries an edit from what was said to what was stored. `derivarEdicion` finds the field and
 * record, reads the text, translates it, validates it and works out how it would end up, without
 * writing anything. `guardarEdicion` takes that result, looks the record up again, applies the
 * value and reports what it finds afterwards. Throughout, undefined means nothing was understood
 * and null means the value is to be removed, so the two must not be merged.
 */
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { idDe, textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import { noSeHizo, type ResultadoFlujo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { descriptorCampo, esAjusteGeneral, registroDeAjuste } from './descriptor.ts';
import { type DescriptorCampo, type Editable, esNoSirve, type Respuesta, type TiendaLeida } from './tipos.ts';
import { leerValorDicho, textoDelValor } from './valores.ts';

export type DatosEdicion = {
  clave: string | null;
  /** De cuál registro; en un ajuste general no hace falta. */
  id: string | null;
  /** El valor nuevo, como se dijo, se tecleó o se eligió. */
  valor: string;
};

export interface EdicionDerivada {
  campo: DescriptorCampo | null;
  /** Falta decir de cuál registro. */
  necesitaCual: boolean;
  lista: readonly Editable[];
  registro: Editable | null;
  /** null es que se quede sin ese dato. */
  valor: unknown;
  /**
   * True for a removal (null) and for a rejected value too; false just when nothing could be read.
   */
  hayValor: boolean;
  error: string | null;
  /** Ya está así. */
  igual: boolean;
  aviso: string | null;
  /** Como se leen los dos. */
  antes: string;
  despues: string;
}

/**
 * Also the base that `derivarEdicion` spreads from, so a field it does not set keeps these neutral
 * values.
 */
const SIN_CAMPO: EdicionDerivada = {
  campo: null,
  necesitaCual: true,
  lista: [],
  registro: null,
  valor: undefined,
  hayValor: false,
  error: null,
  igual: false,
  aviso: null,
  antes: '',
  despues: '',
};

/**
 * Compares by content, with null and undefined taken as equal. Key order counts: `{ desde, precio
 * }` and `{ precio, desde }` would differ, so a field's `leer` and its reader must build objects
 * in the same order.
 */
const mismoValor = (uno: unknown, otro: unknown): boolean =>
  JSON.stringify(uno ?? null) === JSON.stringify(otro ?? null);

/**
 * A boolean becomes "si" or "no" because later steps read `valor` as text.
 */
export const inicialEdicion = ({ clave, id, valor }: Record<string, unknown>): DatosEdicion => ({
  clave: idDe(clave),
  id: idDe(id),
  valor: typeof valor === 'boolean' ? (valor ? 'si' : 'no') : textoDe(valor),
});

export function derivarEdicion(
  { clave, id, valor: escrito }: DatosEdicion,
  tienda: TiendaLeida,
): EdicionDerivada {
  const campo = descriptorCampo(clave);
  if (!campo) return SIN_CAMPO;
  const necesitaCual = !esAjusteGeneral(campo.clave);
  const lista = campo.entidad.lista(tienda);
  const registro = necesitaCual
    ? (lista.find((uno) => uno.id === id) ?? null)
    : registroDeAjuste(campo.clave, tienda);
  const dicho = leerValorDicho(campo, escrito);
  const base = { ...SIN_CAMPO, campo, necesitaCual, lista, registro, hayValor: dicho !== undefined };
  // Sin saber de cuál, todavía no se puede decir si sirve.
  if (!registro) {
    // `traducir` needs the record, so until one is chosen the user's own words are shown, as they
    // are for text that was not understood or was rejected.
    const porTraducir = campo.traducir || dicho === undefined || esNoSirve(dicho);
    return {
      ...base,
      valor: dicho,
      despues: porTraducir ? escrito.trim() : textoDelValor(campo, dicho, tienda),
    };
  }

  const anterior = campo.leer(registro, tienda);
  const conAntes = { ...base, antes: textoDelValor(campo, anterior, tienda) };
  // Nothing to validate yet, but the current value can already be shown.
  if (dicho === undefined) return conAntes;
  // A removal or a reading error has nothing to translate and goes on untouched.
  const pedido =
    campo.traducir && dicho !== null && !esNoSirve(dicho)
      ? campo.traducir(dicho as never, tienda, registro)
      : dicho;
  const error = esNoSirve(pedido) ? pedido.error : campo.validar(pedido, registro, tienda);
  if (error !== null) return { ...conAntes, valor: esNoSirve(pedido) ? undefined : pedido, error };

  // Runs after validation and before the comparison, so `igual`, `aviso` and `despues` speak of
  // the value as it will be kept.
  const valor = campo.comoQueda ? campo.comoQueda(pedido, tienda) : pedido;
  return {
    ...conAntes,
    valor,
    igual: mismoValor(valor, anterior),
    aviso: campo.aviso?.(valor, registro, tienda) ?? null,
    despues: textoDelValor(campo, valor, tienda),
  };
}

const NO_SE_PUDO = 'No se pudo guardar ese cambio';
const NADA = 'No se tocó nada.';

const comoSeDice = ({ nombre }: DescriptorCampo, registro: Editable, necesitaCual: boolean): string =>
  necesitaCual ? `${nombre} de ${registro.nombre}` : nombre;

/** Cambia el dato y cuenta lo que de verdad quedó. */
export function guardarEdicion(
  tienda: ValorTienda,
  { campo, registro: elegido, necesitaCual, valor, despues }: EdicionDerivada,
  avisar: (texto: string) => void,
): ResultadoFlujo | Promise<ResultadoFlujo> {
  // Looks the record up by id at the moment of the call, so a record gone since the derivation is
  // noticed before writing. General settings have no list and reuse the one they came with.
  const ahora = () =>
    necesitaCual ? campo?.entidad.lista(tienda).find(({ id }) => id === elegido?.id) : elegido;
  const registro = ahora();
  if (!campo || !registro) return noSeHizo('Ya no encuentro lo que ibas a cambiar, así que no toqué nada.');

  // Must be read before `aplicar`: the later comparison and the "pasó de" text both depend on it.
  const anterior = campo.leer(registro, tienda);
  const contar = (respuesta: Respuesta, quedo: string): ResultadoFlujo => {
    // A bare boolean is wrapped to share one path with detailed answers. A closing period in
    // `motivo` is cut because the sentence adds its own.
    const { ok, motivo } = typeof respuesta === 'boolean' ? { ok: respuesta } : respuesta;
    if (!ok) return noSeHizo(`${NO_SE_PUDO}${motivo ? `: ${motivo.replace(/\.$/, '')}` : ''}. ${NADA}`);
    const antes = textoDelValor(campo, anterior, tienda);
    return seHizo(
      `Listo: ${comoSeDice(campo, registro, necesitaCual)} pasó de ${antes} a ${quedo}.`,
      campo.destino ?? campo.entidad.destino(ahora() ?? registro),
    );
  };

  // May answer at once or with a promise. A rejected promise is reported as a failed save, not
  // thrown to the caller.
  const respuesta = campo.aplicar(tienda, registro, valor);
  if (respuesta instanceof Promise) {
    avisar('Guardando en el servidor…');
    // Lo que guarda el servicio regresa después: aquí cuenta lo que contestó.
    return respuesta.then(
      (final) => contar(final, despues),
      () => contar(false, despues),
    );
  }
  // Hay acciones que no contestan si se negaron: se ve en que el dato sigue igual.
  const nuevo = campo.leer(ahora() ?? registro, tienda);
  // An unchanged value turns the answer into a failure even if the action returned true, which
  // matters for fields whose `aplicar` returns true unconditionally.
  const cambio = !mismoValor(nuevo, anterior);
  return contar(cambio && respuesta, textoDelValor(campo, nuevo, tienda));
}

export const proponerEdicion = ({
  campo,
  registro,
  necesitaCual,
  antes,
  despues,
}: EdicionDerivada): string => {
  if (!campo || !registro) return '';
  // For a name, the general wording would say the old name twice.
  return campo.clave.endsWith('.nombre')
    ? `${registro.nombre} se llamaría «${despues}»`
    : `${comoSeDice(campo, registro, necesitaCual)} pasaría de ${antes} a ${despues}`;
};
