/*
 * Turns settings of unknown shape into sections the shop can work with. `sanearSeccion` makes sure
 * it has a record and hands it to `sanear`, which rebuilds identity, shortcuts and team with their
 * own rules and sends the other sections through `sanearConRangos`. There, ranges come first, then
 * yes or no values, then the finishing step in `REMATES`. `configDeCopia` repeats this for each
 * factory section of a saved copy.
 */
import { normalizarTelefono } from '../../base/contacto.ts';
import { redondearPesos } from '../../base/dinero.ts';
import { comoRegistro, esRegistro } from '../../base/registro.ts';
import type { ConfigTienda, SeccionConfig } from '../../base/tipos/config.ts';
import { BOOLEANOS_CONFIG, CONFIG_INICIAL, LONGITUDES, RANGOS, type Rango } from './ajustes.datos.ts';
import { normalizarAtajos } from './atajos.ts';
import { VALORES_DE_DENOMINACION } from './denominaciones.ts';
import { sanearMapaPermisos } from './permisos.ts';

type Valores = Record<string, unknown>;

const textoOInicial = (valor: unknown, inicial: string): string =>
  (typeof valor === 'string' ? valor.trim() : '') || inicial;

/**
 * Numeric text is accepted: '400' with a maximum of 365 gives 365. Blank text is ruled out first
 * because `Number(' ')` is 0, which would pass as a real value. The fallback is returned as it is,
 * without clamping.
 */
function enRango(valor: unknown, { min, max }: Rango, respaldo: unknown): unknown {
  const n = typeof valor === 'string' && !valor.trim() ? Number.NaN : Number(valor);
  return Number.isFinite(n) ? Math.min(max, Math.max(min, n)) : respaldo;
}

function denominacionesDe(lista: unknown): number[] | null {
  // Filtering the known values, not the received list, sorts and removes repeats: [20, 1000, 20,
  // 3] becomes [1000, 20].
  const buenas = Array.isArray(lista) ? VALORES_DE_DENOMINACION.filter((v) => lista.includes(v)) : [];
  // Null instead of an empty list lets the caller's `??` move on to the next fallback.
  return buenas.length > 0 ? buenas : null;
}

const longitudDe = (valor: unknown) => LONGITUDES.find((l) => l.id === valor)?.id;

/** Claves de versiones anteriores del asistente. */
const AJUSTES_RETIRADOS_IA = ['voz', 'palabra', 'palabraClave', 'confirmarAcciones'];

/** Lo que una sección pide además de sus rangos y sus sí o no. */
const REMATES: { [S in SeccionConfig]?: (seccion: Valores, respaldo: Valores) => void } = {
  fiado(seccion) {
    seccion.limiteDefault = redondearPesos(Number(seccion.limiteDefault));
  },
  inventario(seccion) {
    // Yellow cannot end up below red: with red 20 and yellow 10, yellow becomes 20.
    seccion.amarillo = Math.max(Number(seccion.amarillo), Number(seccion.rojo));
  },
  ia(seccion, respaldo) {
    for (const clave of AJUSTES_RETIRADOS_IA) delete seccion[clave];
    seccion.longitud = longitudDe(seccion.longitud) ?? longitudDe(respaldo.longitud) ?? 'normal';
  },
  pos(seccion) {
    seccion.redondeoUmbral = Math.round(Number(seccion.redondeoUmbral));
  },
  caja(seccion, respaldo) {
    seccion.fondoBase = redondearPesos(Number(seccion.fondoBase));
    // Copied so that the saved section does not share the constant's array.
    seccion.denominaciones = denominacionesDe(seccion.denominaciones) ??
      denominacionesDe(respaldo.denominaciones) ?? [...VALORES_DE_DENOMINACION];
  },
};

function sanearConRangos(seccion: SeccionConfig, valores: Valores, respaldo: Valores): Valores {
  // Keys without a rule survive in this copy, and the caller's object stays untouched.
  const limpia = { ...valores };
  const inicial = CONFIG_INICIAL[seccion] as unknown as Valores;
  for (const [clave, rango] of Object.entries(RANGOS[seccion] ?? {})) {
    limpia[clave] = enRango(limpia[clave], rango, respaldo[clave] ?? inicial[clave]);
  }
  // A missing key becomes false here, so the values must arrive already merged with the complete
  // section.
  for (const clave of BOOLEANOS_CONFIG[seccion] ?? []) limpia[clave] = Boolean(limpia[clave]);
  // Goes last because it rounds and compares numbers that the ranges have already made readable.
  REMATES[seccion]?.(limpia, respaldo);
  return limpia;
}

function sanear(seccion: SeccionConfig, valores: Valores, respaldo: Valores): unknown {
  if (seccion === 'identidad') {
    const { negocio, encargado } = CONFIG_INICIAL.identidad;
    return {
      negocio: textoOInicial(valores.negocio, negocio),
      encargado: textoOInicial(valores.encargado, encargado),
      correo: textoOInicial(valores.correo, ''),
      telefono: normalizarTelefono(valores.telefono),
    } satisfies Required<ConfigTienda['identidad']>;
  }
  if (seccion === 'atajos') return normalizarAtajos(valores);
  if (seccion === 'equipo') {
    // Just an explicit false turns a notice off; a missing value leaves it on.
    return {
      avisarApertura: valores.avisarApertura !== false,
      avisarCierre: valores.avisarCierre !== false,
      permisos: sanearMapaPermisos(valores.permisos),
    } satisfies Required<ConfigTienda['equipo']>;
  }
  return sanearConRangos(seccion, valores, respaldo);
}

/**
 * La sección como se guarda. `valores` es la sección completa ya con los cambios; `respaldo` da el valor
 * de lo que no se entienda.
 */
export const sanearSeccion = <S extends SeccionConfig>(
  seccion: S,
  valores: unknown,
  respaldo: ConfigTienda[S] = CONFIG_INICIAL[seccion],
): ConfigTienda[S] =>
  sanear(seccion, comoRegistro(valores), respaldo as unknown as Valores) as ConfigTienda[S];

/** La configuración de una copia guardada, sección por sección; la inicial si la copia no sirve. */
export function configDeCopia(copia: unknown): ConfigTienda {
  // This is the shared constant itself, so whoever receives it must not modify it.
  if (!esRegistro(copia)) return CONFIG_INICIAL;
  const secciones = Object.entries(CONFIG_INICIAL).map(([nombre, inicial]) => {
    const guardada = copia[nombre];
    // The factory values go underneath first, so a key missing from the copy keeps its default
    // instead of being read as blank or false.
    return [
      nombre,
      esRegistro(guardada) ? sanearSeccion(nombre as SeccionConfig, { ...inicial, ...guardada }) : inicial,
    ];
  });
  return Object.fromEntries(secciones);
}
