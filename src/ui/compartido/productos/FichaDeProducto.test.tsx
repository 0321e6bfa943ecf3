/*
 * Checks that the product card speaks in the product's base unit, and that discreet mode covers
 * the cost and the profit while the sale price stays in view. Both cases draw the same product in
 * a store with no sales, changing only modoDiscreto.
 */
import { expect, test } from 'vitest';
import { CONFIG_INICIAL } from '../../../reglas/configuracion/ajustes.datos.ts';
import { producto } from '../../../reglas/proveedores/ejemplos.prueba.ts';
import { dibujar, textos } from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { FichaDeProducto } from './FichaDeProducto.tsx';

/**
 * unidad says kg but the base unit is litro, so the expected 'L' shows which one wins. Price 40
 * less cost 30 gives the $10.00.
 */
const ACEITE = producto({
  id: 'aceite',
  nombre: 'Aceite a granel',
  unidad: 'kg',
  inventario: { unidadBase: 'litro', factorConversion: 1 },
  precio: 40,
  costo: 30,
  stock: 12,
});

test.each([
  [false, ['0.0 L', 'Sin ventas recientes', '$10.00'], 'cuesta $30.00 · se vende en $40.00'],
  [true, ['0.0 L', 'Sin ventas recientes', '•••'], 'cuesta ••• · se vende en $40.00'],
])(
  'habla en la unidad del producto; en modo discreto (%s) tapa lo que sale del costo',
  (modoDiscreto, cifras, pie) => {
    const config = { ...CONFIG_INICIAL, ui: { modoDiscreto } };
    const tienda = abrirTienda({ productos: [ACEITE], config });
    dibujar(tienda.con(<FichaDeProducto productoId="aceite" onClose={() => {}} />));
    expect(textos('.kpi-nombre')).toEqual(['Ritmo', 'Te dura', 'Deja por litro']);
    expect(textos('.kpi .rotulo')).toEqual(cifras);
    expect(textos('.kpi-pie').at(-1)).toBe(pie);
    expect(textos('.ficha-chips .chip').at(-1)).toBe('Quedan 12 L');
  },
);
