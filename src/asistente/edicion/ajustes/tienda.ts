/*
 * Builds the handlers that let the assistant read, check, preview and save settings kept in the
 * store's configuration. A shared factory supplies the default behaviour from a section and a
 * field name, and each entry of the table overrides just what its setting needs. A value is
 * validated first, previewed through the same section sanitizer the configuration rules provide,
 * and then saved through the store's guardarConfig.
 */
import type { Pesos } from '../../../base/tipos/comunes.ts';
import type { ConfigTienda, LongitudDeRespuesta, SeccionConfig } from '../../../base/tipos/config.ts';
import { LONGITUDES, RANGOS } from '../../../reglas/configuracion/ajustes.datos.ts';
import type { IdApartado } from '../../../reglas/configuracion/apartados.datos.ts';
import {
  etiquetaDenominacion,
  VALORES_DE_DENOMINACION,
} from '../../../reglas/configuracion/denominaciones.ts';
import { sanearSeccion } from '../../../reglas/configuracion/sanear.ts';
import type { ClavesDe } from '../campos.datos.ts';
import { cifrasDelValorDichas, opcionDicha } from '../lectura.ts';
import { revisarCorreo, revisarTelefono } from '../registros/contacto.ts';
import type { Destino, Editable, ManejadorCampo } from '../tipos.ts';
import { leerDenominaciones } from './denominaciones.ts';

type DeTienda<V> = ManejadorCampo<Editable, V>;

const enConfiguracion = (vista: IdApartado): Destino => ({
  modulo: 'configuracion',
  vista,
  etiqueta: 'Configuración',
});
const EN_EMPLEADOS: Destino = { modulo: 'empleados', etiqueta: 'Empleados' };

/** Un ajuste que se guarda con la tienda. */
function ajuste<S extends SeccionConfig, C extends keyof ConfigTienda[S] & string>(
  seccion: S,
  campo: C,
  destino: Destino,
  mas: Partial<DeTienda<ConfigTienda[S][C]>> = {},
): DeTienda<ConfigTienda[S][C]> {
  type V = ConfigTienda[S][C];
  // The computed key makes TypeScript widen this to an object with arbitrary string keys, hence
  // the cast through unknown. At run time it is a one-field patch such as { fondoBase: 800 }.
  const conCambio = (valor: V) => ({ [campo]: valor }) as unknown as Partial<ConfigTienda[S]>;
  return {
    seccion,
    destino,
    leer: (_, { config }) => config[seccion][campo],
    validar(valor) {
      // A field without an entry in RANGOS has no limits here, so validar returns null for it.
      const rango = RANGOS[seccion]?.[campo];
      // Written as a negated «inside the range» so that NaN is rejected too, since both
      // comparisons are false for it. With a range of 0 to 95, 95 passes and 96 is refused; both
      // ends are included.
      const fuera = rango && !(Number(valor) >= rango.min && Number(valor) <= rango.max);
      return fuera ? `Eso va de ${rango.min} a ${rango.max}.` : null;
    },
    // The patch is merged over the whole section before sanitizing because fields can limit one
    // another. With red at 5, asking for amber 3 shows 5, so the preview may differ from the value
    // that was typed.
    comoQueda: (valor, { config }) =>
      sanearSeccion(seccion, { ...config[seccion], ...conCambio(valor) }, config[seccion])[campo],
    // Hands over the changed field alone, with the value as requested and not the one comoQueda
    // computed.
    aplicar: (tienda, _, valor) => tienda.guardarConfig(seccion, conCambio(valor)),
    ...mas,
  };
}

const centavos = ajuste('pos', 'redondeoUmbral', enConfiguracion('cobro'));
/**
 * Spreads the ordinary handler and wraps its validation; the spread has to come first or it would
 * undo the overrides below it.
 */
const umbral: typeof centavos = {
  ...centavos,
  dichoOk: cifrasDelValorDichas,
  // The range message takes priority. A value like 12.5 is inside the range, so it gets past the
  // first check and is stopped by the integer one.
  validar: (valor, ...donde) =>
    centavos.validar(valor, ...donde) ??
    (Number.isInteger(valor) ? null : 'Los centavos van enteros, de 1 a 99.'),
};

/**
 * The Record type ties this table to the list of editable fields: a new «tienda.» key there does
 * not type-check until it has a handler here.
 */
export const DE_TIENDA: Record<ClavesDe<'tienda'>, ManejadorCampo> = {
  'tienda.negocio': ajuste('identidad', 'negocio', enConfiguracion('usuario'), {
    // Replaces the default range check instead of adding to it. A name made of spaces trims to an
    // empty string and is refused.
    validar: (valor) => (valor.trim() ? null : 'El negocio necesita un nombre.'),
  }),
  'tienda.encargado': ajuste('identidad', 'encargado', enConfiguracion('usuario')),
  'tienda.telefono': ajuste('identidad', 'telefono', enConfiguracion('usuario'), {
    validar: revisarTelefono,
  }),
  'tienda.correo': ajuste('identidad', 'correo', enConfiguracion('usuario'), { validar: revisarCorreo }),
  'tienda.margen_objetivo': ajuste('precios', 'margenObjetivo', enConfiguracion('inventario')),
  'tienda.limite_fiado': ajuste('fiado', 'limiteDefault', enConfiguracion('fiado')),
  'tienda.dias_tolerancia': ajuste('fiado', 'diasTolerancia', enConfiguracion('fiado')),
  'tienda.alerta_limite': ajuste('fiado', 'alertaLimite', enConfiguracion('fiado')),
  'tienda.semaforo_rojo': ajuste('inventario', 'rojo', enConfiguracion('inventario')),
  'tienda.semaforo_amarillo': ajuste('inventario', 'amarillo', enConfiguracion('inventario')),
  'tienda.dias_cobertura': ajuste('inventario', 'diasCobertura', enConfiguracion('inventario')),
  'tienda.fondo_base': ajuste('caja', 'fondoBase', enConfiguracion('caja')),
  'tienda.corte_ciego': ajuste('caja', 'corteCiego', enConfiguracion('caja')),
  'tienda.billetes': ajuste('caja', 'denominaciones', enConfiguracion('caja'), {
    // Without a stored list the full set of denominations is the starting point, so «quita el de
    // 1000» leaves the rest of them and not an empty list.
    traducir: (texto: string, { config }) =>
      leerDenominaciones(texto, config.caja.denominaciones ?? VALORES_DE_DENOMINACION),
    // The value arrives loosely typed, so anything that is not an array is shown as missing data
    // instead of failing on map.
    mostrarValor: (valores) =>
      Array.isArray(valores) ? (valores as Pesos[]).map(etiquetaDenominacion).join(', ') : 'sin dato',
    dichoOk: cifrasDelValorDichas,
    ejemplo: 'quita 1000 · agrega 50 centavos',
  }),
  'tienda.acepta_tarjeta': ajuste('pos', 'aceptaTarjeta', enConfiguracion('cobro')),
  'tienda.acepta_transferencia': ajuste('pos', 'aceptaTransferencia', enConfiguracion('cobro')),
  'tienda.redondeo_auto': ajuste('pos', 'redondeoAuto', enConfiguracion('cobro')),
  'tienda.redondeo_umbral': umbral,
  'tienda.avisar_apertura': ajuste('equipo', 'avisarApertura', EN_EMPLEADOS),
  'tienda.avisar_cierre': ajuste('equipo', 'avisarCierre', EN_EMPLEADOS),
  'tienda.modo_discreto': ajuste('ui', 'modoDiscreto', enConfiguracion('cobro')),
  'tienda.respuestas': ajuste('ia', 'longitud', null, {
    etiquetas: Object.fromEntries(LONGITUDES.map(({ id, nombre }) => [id, nombre])),
    opcionesUI: LONGITUDES.map(({ id, nombre, desc }) => ({ id, titulo: nombre, detalle: desc })),
    leerOpcion: opcionDicha<LongitudDeRespuesta>([
      ['corta', ['cort', 'breve']],
      ['extendida', ['extend', 'larg', 'detall']],
      ['normal', ['normal', 'medi']],
    ]),
  }),
  'tienda.telemetria': ajuste('ia', 'telemetria', enConfiguracion('acerca')),
};
