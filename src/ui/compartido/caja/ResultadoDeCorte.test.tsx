/*
 * Checks the caption and advice for a surplus and a shortage, each with a sale that names another
 * device and one that names none. Only the sale with a device should bring the advice to wait.
 */
import { expect, test } from 'vitest';
import type { Corte } from '../../../base/tipos/caja.ts';
import type { Venta } from '../../../base/tipos/ventas.ts';
import { dibujar, textos } from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { ResultadoDelArqueo } from './ResultadoDeCorte.tsx';

const HOY = new Date();
const VENTA = { id: 'v', hora: HOY, lineas: [], pagos: [] };

test.each([
  [70, null, /casi siempre/, /^Sobran \$70\.00 en el cajón\. Revisa/],
  [70, 'otra', /que debería\.$/, /^Sobran .* Si una caja vendió sin internet, espera .* Revisa/],
  [-70, null, /Revísalo hoy mismo/, /^Faltan \$70\.00 en el cajón\. Antes/],
  [-70, 'otra', /que debería\.$/, /^Faltan .* Si una caja pagó o devolvió algo sin internet, .* Antes/],
])(
  'con una diferencia de %i, si también vende otra caja (%s), se espera a lo que haya hecho sin internet',
  (diferencia, dispositivoId, pie, consejo) => {
    // A difference of 70 gives 570 counted against 500 expected, and -70 gives 430.
    const corte = { id: 'k', desde: null, hasta: HOY, esperado: 500, contado: 500 + diferencia, diferencia };
    const tienda = abrirTienda({ ventas: [{ ...VENTA, dispositivoId } as unknown as Venta] });
    dibujar(tienda.con(<ResultadoDelArqueo corte={corte as Corte} />));
    // The difference is the last figure drawn, so its caption is the last one.
    expect(textos('.kpi-pie').at(-1)).toMatch(pie);
    expect(textos('.corte-consejo')[0]).toMatch(consejo);
  },
);
