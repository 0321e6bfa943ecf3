import type { RenglonDePapel } from '../../src/base/tipos/aparatos.ts';
import { type LineaLimpia, sanearDocumento } from './documento.ts';
import { entre, numero } from './limpieza.ts';

const COLUMNAS = 32;
const SANGRIA = '  ';

const palabrasDe = (texto: string) => texto.split(/\s+/).filter(Boolean);

/** Renglones de a lo más `ancho` letras; una palabra que no cabe se parte. */
export function partir(texto: string, ancho: number): string[] {
  const renglones: string[] = [];
  let actual = '';
  for (let palabra of palabrasDe(texto)) {
    while (palabra.length > ancho) {
      if (actual) renglones.push(actual);
      actual = '';
      renglones.push(palabra.slice(0, ancho));
      palabra = palabra.slice(ancho);
    }
    if (!palabra) continue;
    const junto = actual ? `${actual} ${palabra}` : palabra;
    if (junto.length > ancho) {
      renglones.push(actual);
      actual = palabra;
    } else actual = junto;
  }
  return actual || renglones.length === 0 ? [...renglones, actual] : renglones;
}

/**
 * El texto a la izquierda y el importe pegado a la derecha, que nunca se parte. Si junto al importe no
 * cabe ni la palabra más larga, cada uno va en lo suyo: si no, el nombre saldría de una letra por renglón.
 */
export function enPar(izq: string, der: string, ancho: number): string[] {
  if (!der) return partir(izq, ancho);
  const lugar = ancho - der.length - 1;
  const masLarga = Math.max(0, ...palabrasDe(izq).map((palabra) => palabra.length));
  if (masLarga > lugar) {
    // Un importe siempre cabe; el nombre de quien recibió, no.
    return [...partir(izq, ancho), ...partir(der, ancho).map((renglon) => renglon.padStart(ancho))];
  }
  const renglones = partir(izq, lugar);
  const ultimo = renglones.pop() ?? '';
  return [...renglones, ultimo + der.padStart(ancho - ultimo.length)];
}

const renglon = (texto: string, estilo: Partial<RenglonDePapel> = {}): RenglonDePapel => ({
  texto,
  alin: 'izq',
  negrita: false,
  grande: false,
  alto: false,
  ...estilo,
});

const anchoDe = (columnas: unknown): number => Math.trunc(entre(numero(columnas) || COLUMNAS, 16, 64));

/** El documento medido para un papel. De estos renglones salen el ticket en bytes, el dibujado y el texto. */
export function maquetar(documento: unknown, columnas?: unknown): RenglonDePapel[] {
  const ancho = anchoDe(columnas);
  return sanearDocumento(documento).lineas.flatMap((linea) => {
    const [textos, estilo] = medir(linea, ancho);
    return textos.map((texto) => renglon(texto, estilo));
  });
}

function medir(linea: LineaLimpia, ancho: number): [textos: string[], estilo?: Partial<RenglonDePapel>] {
  switch (linea.t) {
    case 'titulo':
      return [partir(linea.texto, Math.floor(ancho / 2)), { alin: 'centro', negrita: true, grande: true }];
    case 'centro':
      return [partir(linea.texto, ancho), { alin: 'centro' }];
    case 'texto':
      return [partir(linea.texto, ancho)];
    case 'par':
      return [enPar(linea.izq, linea.der, ancho)];
    case 'total':
      return [enPar(linea.izq, linea.der, ancho), { negrita: true, alto: true }];
    case 'item':
      return [
        linea.detalle
          ? [
              ...partir(linea.nombre, ancho),
              ...enPar(linea.detalle, linea.importe, ancho - SANGRIA.length).map((texto) => SANGRIA + texto),
            ]
          : enPar(linea.nombre, linea.importe, ancho),
      ];
    case 'regla':
      return [['-'.repeat(ancho)]];
    case 'espacio':
      return [['']];
  }
}

/** El ticket como texto, con lo centrado en su lugar. */
export function aTexto(documento: unknown, columnas?: unknown): string {
  const ancho = anchoDe(columnas);
  return maquetar(documento, ancho)
    .map(({ texto, alin, grande }) => {
      const libre = (grande ? Math.floor(ancho / 2) : ancho) - texto.length;
      return alin === 'centro' ? ' '.repeat(Math.max(0, Math.floor(libre / 2))) + texto : texto;
    })
    .join('\n');
}
