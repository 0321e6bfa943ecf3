import { expect, it, vi } from 'vitest';
import { producto } from '../../../reglas/proveedores/ejemplos.prueba.ts';
import { boton, campo, dibujar, escribir, tocar } from '../../piezas/pruebas/dibujar.tsx';
import { abrirTienda } from '../../temas/pruebas/tiendaDePrueba.tsx';
import { type VentanaDelMostrador, VentanasDelMostrador } from './VentanasDelMostrador.tsx';

it.each<[VentanaDelMostrador, string, string]>([
  [{ tipo: 'faltante' }, 'Producto', 'Anotar'],
  [{ tipo: 'cuanto', productoId: 'refresco' }, 'Lo que queda en el estante', 'Corregir y seguir'],
])('lo que la tienda todavía no puede guardar se queda escrito (%o)', (ventana, donde, guardar) => {
  const tienda = abrirTienda(
    { productos: [producto({ stock: 0 })] },
    { faltan: () => new Set(['recepciones']) },
  );
  const cerrar = vi.fn();
  dibujar(tienda.con(<VentanasDelMostrador {...{ ventana, cerrar }} alAgregado={vi.fn()} />));
  if (ventana.tipo === 'cuanto') tocar(boton('¿En el estante sí hay?'));
  escribir(campo(donde), '12');
  tocar(boton(guardar));
  expect(tienda.avisos()).toEqual([expect.stringContaining('todavía están llegando')]);
  expect(cerrar).not.toHaveBeenCalled();
  expect(campo(donde).value).toBe('12');
});
