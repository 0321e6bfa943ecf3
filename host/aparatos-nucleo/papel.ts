/*
 * Plays the part of a thermal printer: it walks the bytes once and rebuilds the rows, cuts and
 * drawer pulses they would cause. A single cursor is shared by the main loop and the command
 * handlers, so each handler must consume exactly its own arguments or the rest would be printed as
 * text. Alignment, bold and size persist between rows and are stamped on a row when it closes.
 */
import type { PapelImpreso, RenglonDePapel } from '../../src/base/tipos/aparatos.ts';
import { PAGINAS, paginaDe } from '../aparatos-protocolos/index.ts';
import { ALINEACIONES, ESC, FS, GS, LF } from './escpos.ts';

/**
 * Encoding tables go from letter to byte; reading paper needs them turned around, grouped by the
 * page number that the printer is sent.
 */
const alReves = new Map(
  PAGINAS.map(({ n, letras }) => [n, new Map([...letras].map(([letra, byte]) => [byte, letra]))]),
);
/** Mientras nadie le pida otra. */
const PAGINA_DE_FABRICA = paginaDe('pc850').n;

/**
 * Both no page requested and an unknown page number fall back to the factory table.
 */
const letrasDe = (pagina: number | null) =>
  (pagina === null ? undefined : alReves.get(pagina)) ?? alReves.get(PAGINA_DE_FABRICA);

/** Lo que una ticketera imprimiría con esos bytes. */
export function leerEscPos(bytes: Uint8Array): PapelImpreso {
  const papel: PapelImpreso = {
    lineas: [],
    cortes: 0,
    pulsos: [],
    inicios: 0,
    pagina: null,
    chino: true,
    desconocidos: 0,
  };
  let texto = '';
  let alin: RenglonDePapel['alin'] = 'izq';
  let negrita = false;
  let tamano = 0;
  let lugar = 0;
  // Past the end it yields 0, so a command cut short reads as if its argument were zero instead of
  // failing.
  const tomar = () => bytes[lugar++] ?? 0;

  const cerrarRenglon = () => {
    papel.lineas.push({ texto, alin, negrita, grande: tamano === 0x11, alto: tamano === 0x01 });
    texto = '';
  };

  const obedecerEsc = () => {
    switch (tomar()) {
      case 0x40:
        papel.inicios++;
        alin = 'izq';
        negrita = false;
        tamano = 0;
        break;
      case 0x74:
        papel.pagina = tomar();
        break;
      case 0x61:
        alin = ALINEACIONES[tomar()] ?? 'izq';
        break;
      case 0x45:
        negrita = tomar() === 1;
        break;
      case 0x64:
        // The first advance closes whatever text is pending; the others add empty rows. An advance
        // of 4 after a finished row therefore leaves four blank rows in `lineas`.
        for (let faltan = tomar(); faltan > 0; faltan--) cerrarRenglon();
        break;
      case 0x70:
        papel.pulsos.push(tomar());
        // Skips the on and off times that follow the pin.
        lugar += 2;
        break;
      default:
        papel.desconocidos++;
    }
  };

  const obedecerGs = () => {
    const orden = tomar();
    if (orden === 0x21) tamano = tomar();
    else if (orden === 0x56) {
      papel.cortes++;
      const modo = tomar();
      // Estos dos cortes dicen además cuánto avanzar.
      if (modo === 65 || modo === 66) lugar++;
    } else papel.desconocidos++;
  };

  const letraDe = (byte: number) => {
    if (byte >= 0x20 && byte <= 0x7e) return String.fromCharCode(byte);
    return letrasDe(papel.pagina)?.get(byte) ?? '?';
  };

  // An LF closes a row even when it is empty, and a carriage return is ignored.
  while (lugar < bytes.length) {
    const byte = tomar();
    if (byte === LF) cerrarRenglon();
    else if (byte === ESC) obedecerEsc();
    else if (byte === GS) obedecerGs();
    else if (byte === FS) papel.chino = tomar() !== 0x2e && papel.chino;
    else if (byte !== 0x0d) texto += letraDe(byte);
  }
  // Keeps a last row that arrived without its LF, without inventing an empty one when nothing is
  // pending.
  if (texto) cerrarRenglon();
  return papel;
}
