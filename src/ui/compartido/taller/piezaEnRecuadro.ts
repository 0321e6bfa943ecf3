import { ANCHO_PARA_DOS, ENTRE_CUADROS, MARCO } from '../../../base/hoja/medidas.ts';
import type { ElementoSecciones, SeccionReporte } from '../../../base/tipos/reporte.ts';
import { calcularPieza } from '../../../reglas/piezas/calcularPieza.ts';
import type { PiezaCalculada } from '../../../reglas/piezas/tipos.ts';
import type { CuentasTaller } from '../../../reglas/taller/cuentas.ts';
import type { Recuadro } from '../../../reglas/taller/papel/geometria.ts';
import { piezaDeElemento } from '../../../reglas/taller/papel/piezaDeElemento.ts';
import { renglonesQueCaben } from '../../../reglas/taller/papel/tablas.ts';
import type { ElementoLienzo } from '../../../reglas/taller/tipos.ts';
import { alturaEnPapel } from '../mesa/aPapel/medidas.ts';
import { llevaDetalle, piezaAPapel } from '../mesa/aPapel/piezaAPapel.ts';
import type { MediosDePapel } from './elementoAPapel.ts';

type SeccionDelRecuadro = ElementoSecciones['secciones'][number];

/** Un cuadro ya hecho, dibujado del tamaño de su recuadro: en la hoja nada se sale ni se corta. */
export function piezaEnRecuadro(
  { datos, ahora }: CuentasTaller,
  elemento: ElementoLienzo,
  { P, dibujar, verCifras }: MediosDePapel,
  { w, h, titulo }: Recuadro & { titulo: string },
): SeccionDelRecuadro[] {
  const pieza = calcularPieza(piezaDeElemento(elemento, ahora), datos, ahora);
  const cabenDos = cuantoSeEncoge(pieza, lugarDeCadaUno(w, h, true).alto) >= PARTE_QUE_SE_LEE;
  const conDetalle = llevaDetalle(pieza) && cabenDos;
  const { ancho, alto } = lugarDeCadaUno(w, h, conDetalle);
  const escala = cuantoSeEncoge(pieza, alto);
  const secciones = piezaAPapel(pieza, {
    titulo: titulo || 'Cuadro',
    P,
    dibujar: (opcion) => dibujar(opcion, Math.round(ancho / escala), Math.round(alto / escala)),
    tapar: !verCifras,
  });
  // Sin lugar para los dos, el dibujo solo: ya dice qué parte es cada uno.
  return secciones
    .slice(0, conDetalle ? 2 : 1)
    .map((seccion) => recortar(seccion as SeccionDelRecuadro, alto, renglonesOcultos(pieza)));
}

/** Lo de adentro de un cuadro; el dibujo y su tabla se reparten el recuadro. */
function lugarDeCadaUno(w: number, h: number, sonDos: boolean): { ancho: number; alto: number } {
  const mitad = (lado: number) => (lado - ENTRE_CUADROS) / 2;
  const [ancho, alto] = !sonDos ? [w, h] : w >= ANCHO_PARA_DOS ? [mitad(w), h] : [w, mitad(h)];
  return { ancho: Math.max(1, ancho - MARCO.ancho), alto: Math.max(1, alto - MARCO.alto) };
}

/** Con esta parte de su alto de siempre, todavía se leen todos sus renglones. */
const PARTE_LEGIBLE = 0.75;

/** Un dibujo más encogido que esto es una mancha. */
const PARTE_QUE_SE_LEE = 0.6;

/** Una gráfica con muchos renglones se dibuja grande y se achica entera, para que no se encimen. */
const cuantoSeEncoge = (pieza: PiezaCalculada, alto: number): number =>
  pieza.error === undefined ? Math.min(1, alto / (alturaEnPapel(pieza) * PARTE_LEGIBLE)) : 1;

function renglonesOcultos(pieza: PiezaCalculada): number {
  if (pieza.error !== undefined) return 0;
  if ('ocultas' in pieza) return pieza.ocultas;
  return 'ocultos' in pieza ? pieza.ocultos : 0;
}

function recortar(
  { ancho: _, grupo: __, ...seccion }: SeccionDelRecuadro & Pick<SeccionReporte, 'ancho' | 'grupo'>,
  alto: number,
  ocultos: number,
): SeccionDelRecuadro {
  if (seccion.tipo !== 'tabla') return seccion;
  const cuantas = seccion.filas.length + ocultos;
  const { filas, nota } = renglonesQueCaben({ ...seccion, cuantas }, alto, 0);
  return { ...seccion, filas, ...(nota && { nota }) };
}
