import { expect, test } from 'vitest';
import type { Corte } from '../../../base/tipos/caja.ts';
import { dibujar, textos } from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { DetalleDeCorte } from './DetalleDeCorte.tsx';

test.each([
  ['Luz', / · Luz$/],
  [undefined, /m\.$/],
])(
  'de un corte que guardó el conteo a nombre de quien abrió se dice quién cerró, si se sabe: %s',
  (cerroNombre, dice) => {
    const hasta = new Date(2026, 5, 10, 20);
    const corte = {
      ...{
        id: 'k',
        desde: null,
        hasta,
        empleado: 'Beto',
        cerroNombre,
        esperado: 500,
        contado: 500,
        diferencia: 0,
      },
      conteos: [{ monto: 500, hora: hasta, empleado: 'Beto', motivo: 'Conteo al cerrar' }],
    };
    dibujar(abrirTienda().con(<DetalleDeCorte corte={corte as unknown as Corte} onClose={() => {}} />));
    expect(textos('.lista-corta li > small')).toEqual([expect.stringMatching(dice)]);
  },
);
