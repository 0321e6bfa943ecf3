import { esc } from '../../src/base/hoja/texto.ts';
import type { RenglonDePapel } from '../../src/base/tipos/aparatos.ts';
import { papelDe } from './catalogos.datos.ts';
import { numero } from './limpieza.ts';
import { maquetar } from './maqueta.ts';

/** Lo que ninguna ticketera imprime, a los dos lados del papel. */
const MARGENES_MM = 8;
/** Ancho de una letra de Consolas entre su tamaño. */
const ANCHO_DE_LETRA = 0.55;

/** El ticket como página, para que lo dibuje el controlador de Windows. */
export function aHtml(documento: unknown, opciones: { papel?: unknown; columnas?: unknown } = {}): string {
  const papel = papelDe(opciones.papel);
  const columnas = numero(opciones.columnas) || papel.columnas;
  const util = papel.mm - MARGENES_MM;
  const letra = (util / columnas / ANCHO_DE_LETRA).toFixed(2);
  return `<!doctype html>
<html lang="es-MX"><head><meta charset="utf-8"><title>Ticket</title><style>
@page{margin:0}
html,body{margin:0;padding:0;background:#fff;color:#000}
body{width:${util}mm;padding:2mm 4mm 6mm;font:${letra}mm/1.28 Consolas,"Lucida Console","Courier New",monospace;white-space:pre}
.c{text-align:center}
.n{font-weight:700}
.g{font-size:200%;line-height:1.15}
.a{font-size:125%;transform:scaleX(.8);transform-origin:0 0}
</style></head><body>${maquetar(documento, columnas).map(pintar).join('')}</body></html>`;
}

function pintar({ texto, alin, negrita, grande, alto }: RenglonDePapel): string {
  const clases = [alin === 'centro' && 'c', negrita && 'n', grande && 'g', alto && 'a'].filter(Boolean);
  const clase = clases.length > 0 ? ` class="${clases.join(' ')}"` : '';
  return `<div${clase}>${esc(texto) || '&nbsp;'}</div>`;
}
