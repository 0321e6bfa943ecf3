/*
 * Decides whether the owner gets an email when someone opens or closes the till, which addresses
 * receive it, and what it says. The functions send nothing: they return booleans, address lists or
 * an asunto and cuerpo pair. For a close, avisoDeCierre takes one corte plus the full list, puts
 * the closer's name in it, narrows the list to that person's closes of the same day and picks the
 * outflows. It then hands everything to correoDeCierre, which lays out the lines using
 * resultadoDelArqueo for the verdict and cuentaDelCajon for the drawer arithmetic.
 */
import { correoValido, normalizarCorreo } from '../../base/contacto.ts';
import { aCentavos } from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import { fechaHoyLarga, formatearHora, formatearPesos } from '../../base/formatos.ts';
import { METODOS_DE_PAGO, NOMBRE_METODO_PAGO } from '../../base/metodosPago.ts';
import { contarCon } from '../../base/texto.ts';
import type { Acceso } from '../../base/tipos/accesos.ts';
import type { Corte, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import { minutosEntre, textoDuracion } from '../accesos/rangos.ts';
import { comoRenglonDeTexto, cuentaDelCajon } from './cuentaDelCajon.ts';

/** Los avisos por correo al dueño: a quién le llegan y qué dicen cuando un empleado abre o cierra la caja. */

export interface TextoDeCorreo {
  asunto: string;
  cuerpo: string;
}

/**
 * Caps how many outflows avisoDeCierre passes on, so a busy shift doesn't produce an endless
 * email; those beyond the cap are left out without a line saying so.
 */
const SALIDAS_A_LA_VISTA = 30;

export function debeAvisarAlDueno(
  que: 'apertura' | 'cierre',
  { esDueno, equipo }: { esDueno: boolean; equipo?: Partial<ConfigTienda['equipo']> | null },
): boolean {
  if (esDueno) return false;
  // Only an explicit false turns the notice off. A missing equipo, or a setting that was never
  // saved, gives undefined and the email still goes out.
  return (que === 'apertura' ? equipo?.avisarApertura : equipo?.avisarCierre) !== false;
}

/** A quién se le avisa: los dueños con correo o, si no hay, el de la identidad de la tienda. */
export function correosDelDueno(
  accesos: readonly Pick<Acceso, 'rol' | 'activo' | 'correo'>[],
  correoDeIdentidad?: string | null,
): string[] {
  // Here too a missing activo counts as active. Validity is tested before normalizing, so unusable
  // addresses don't block the fallback to the shop's own address.
  const duenos = accesos
    .filter((a) => a.rol === 'dueno' && a.activo !== false && correoValido(a.correo))
    .map((a) => normalizarCorreo(a.correo));
  // Duplicates are removed after normalizing, so two accounts whose addresses normalize to the
  // same text get one email.
  if (duenos.length > 0) return [...new Set(duenos)];
  const propio = normalizarCorreo(correoDeIdentidad);
  return propio ? [propio] : [];
}

export const horaCorta = formatearHora;
export const fechaLarga = fechaHoyLarga;

/** "5 min", "8 h 05 min". */
export const duracionDeTurno = (desde: Date, hasta: Date): string =>
  textoDuracion(minutosEntre(desde, hasta, hasta));

export const correoDeApertura = ({
  negocio,
  empleado,
  hora,
  fondo,
}: {
  negocio: string;
  empleado: string;
  hora: Date;
  fondo: Pesos;
}): TextoDeCorreo => ({
  asunto: `${empleado} abrió la caja · ${negocio}`,
  cuerpo: [
    `${empleado} abrió la caja de ${negocio}.`,
    // La hora ya termina en punto: "a.m.".
    `Momento exacto: ${fechaLarga(hora)} a las ${horaCorta(hora)}`,
    `Fondo inicial en el cajón: ${formatearPesos(fondo)}.`,
    '',
    'Cuando cierre la caja te llegará el corte completo: cuánto vendió, las salidas de dinero y si el cajón cuadró.',
  ].join('\n'),
});

/**
 * Words the same result twice: estado is the short form for the subject and frase the full
 * sentence for the body. With diferencia -12.5, signo is -1, estado is "faltaron $12.50" and frase
 * starts with "FALTARON $12.50". A missing diferencia is treated as 0.
 */
function resultadoDelArqueo({ ciego, esperado, diferencia }: Partial<Corte>): {
  frase: string;
  estado: string;
} {
  const cuanto = formatearPesos(Math.abs(diferencia ?? 0));
  const signo = Math.sign(aCentavos(diferencia ?? 0));
  const estado = signo === 0 ? 'cuadró' : `${signo > 0 ? 'sobraron' : 'faltaron'} ${cuanto}`;
  // Tested before the sign, so a blind count without an expected amount gets a neutral sentence. A
  // blind corte that does carry esperado falls through to the ordinary wording.
  if (ciego && esperado == null) return { frase: 'Se contó a ciegas.', estado };
  if (signo === 0) return { frase: 'El cajón CUADRÓ exacto.', estado };
  const frase =
    signo > 0
      ? `SOBRARON ${cuanto} sobre lo que debía haber.`
      : `FALTARON ${cuanto} respecto a lo que debía haber.`;
  return { frase, estado };
}

const renglonDeSalida = ({
  hora,
  monto,
  motivo,
}: Pick<MovimientoCaja, 'hora' | 'monto' | 'motivo'>): string =>
  `  · ${horaCorta(hora)} — ${formatearPesos(monto)}${motivo ? ` · ${motivo}` : ''}`;

/**
 * cortesDelDia is expected to include this corte, which is why the ordinal appears from a length
 * of 2 upwards and equals the length itself.
 */
export function correoDeCierre({
  negocio,
  corte,
  cortesDelDia = [],
  salidas = [],
}: {
  negocio: string;
  /** Con `empleado` puesto a quien cerró. */
  corte: Corte;
  cortesDelDia?: readonly Corte[];
  salidas?: readonly MovimientoCaja[];
}): TextoDeCorreo {
  const { frase, estado } = resultadoDelArqueo(corte);
  const { porMetodo, tickets, conteos } = corte;
  // Without a recorded opening, the closing time stands in for it and the shift is measured from
  // that instant to itself.
  const desde = corte.desde ?? corte.hasta;
  const pesos = (monto: Pesos | null | undefined) => formatearPesos(monto ?? 0);
  const explicacion = conteos?.[0]?.motivo;
  // The order of these lines matters: all but the last are printed just above the outflows, and
  // the last goes after the blank line, next to the counted amount.
  const cajon = cuentaDelCajon(corte, 'avisoAlDueno').map((r) => `${comoRenglonDeTexto(r)}.`);
  const renglones = [
    `${corte.empleado} cerró la caja de ${negocio}.`,
    frase,
    '',
    `Abrió: ${fechaLarga(desde)} a las ${horaCorta(desde)} con ${pesos(corte.fondo)} de fondo.`,
    `Cerró: a las ${horaCorta(corte.hasta)} (turno de ${duracionDeTurno(desde, corte.hasta)}).`,
    cortesDelDia.length > 1
      ? `Es su corte número ${cortesDelDia.length} de hoy.`
      : 'Es su único corte de hoy.',
    '',
    `Vendido: ${pesos(corte.vendido)} en ${contarCon(tickets, 'ticket', 'tickets')}.`,
    ...METODOS_DE_PAGO.map((metodo) => `  · ${NOMBRE_METODO_PAGO[metodo]}: ${pesos(porMetodo?.[metodo])}`),
    ...cajon.slice(0, -1),
    ...(salidas.length > 0 ? salidas.map(renglonDeSalida) : ['  · Ninguna.']),
    corte.devuelto ? `Devoluciones: ${pesos(Math.abs(corte.devuelto))}.` : null,
    '',
    cajon.at(-1),
    `Contó: ${pesos(corte.contado)}.`,
    corte.retirado
      ? `Retiró ${pesos(corte.retirado)} y dejó ${pesos(corte.queda)} para el siguiente turno.`
      : null,
    explicacion && corte.diferencia ? `Lo que explicó del descuadre: «${explicacion}».` : null,
  ];
  // The loose comparison drops the null and undefined entries of optional lines but keeps the
  // empty strings, which are the blank lines between blocks.
  return {
    asunto: `${corte.empleado} cerró la caja · ${estado} · ${negocio}`,
    cuerpo: renglones.filter((r) => r != null).join('\n'),
  };
}

/**
 * A shift belongs to the day it ended, so one that runs past midnight counts towards the later
 * day.
 */
const diaDeCierre = ({ hasta }: Corte) => claveDia(hasta);
/**
 * The person who closed may differ from the one who held the shift; closes are counted per closer,
 * falling back to the employee when cerroId is absent.
 */
const quienCerro = (corte: Corte) => corte.cerroId ?? corte.empleadoId;

/** El aviso de un corte recién hecho. `cortes` son todos, con él incluido. */
export const avisoDeCierre = (negocio: string, corte: Corte, cortes: readonly Corte[]): TextoDeCorreo =>
  correoDeCierre({
    negocio,
    corte: { ...corte, empleado: corte.cerroNombre || corte.empleado },
    cortesDelDia: cortes.filter(
      (c) => diaDeCierre(c) === diaDeCierre(corte) && quienCerro(c) === quienCerro(corte),
    ),
    salidas: corte.movimientos.filter((m) => m.tipo === 'salida').slice(0, SALIDAS_A_LA_VISTA),
  });
