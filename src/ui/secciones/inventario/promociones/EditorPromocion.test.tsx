/*
 * Drives the promotions screen as a shopkeeper would, by tapping buttons and scanning codes, and
 * then reads the quantity inputs. The cases cover which input has focus after a product is picked,
 * and how the smallest quantity follows the product's unit and the kind of promotion.
 */
import { expect, test, vi } from 'vitest';
import { producto } from '../../../../reglas/proveedores/ejemplos.prueba.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, campo, dibujar, escanear, escribir, tocar } from '../../../componentes/pruebas/dibujar.tsx';
import { Promociones } from './Promociones.tsx';

test('después de elegir un producto, lo que se teclea es cuánto de ese', async () => {
  const productos = ['soda', 'papas', 'pan'].map((id) => producto({ id, nombre: id, codigo: `750${id}` }));
  dibujar(abrirTienda({ productos }).con(<Promociones />));
  const cuantos = () => [...document.querySelectorAll('.pm-renglon input')];
  const elegir = async (id: string) => {
    // El editor ya se fue de la pantalla: al volver se dibuja de nuevo.
    await vi.waitFor(() => expect(cuantos()).toEqual([]));
    escanear(`750${id}`);
    // The position of the focused input among the quantities, or -1 if focus is elsewhere.
    return cuantos().indexOf(document.activeElement!);
  };

  tocar(boton('Nueva promoción'));
  expect(await elegir('soda')).toBe(0);
  tocar(boton('Agregar otro producto'));
  expect(await elegir('papas')).toBe(1);
  tocar(boton('Del mismo producto'));
  // Two bought rows come first, so the prize quantity is the third input, index 2.
  expect(await elegir('pan')).toBe(2);
});

test('la idea del descuento vale desde cualquier peso, o desde una pieza, aunque se cambie de producto', () => {
  const productos = [
    producto({ id: 'queso', nombre: 'queso', codigo: '750queso', unidad: 'kg' }),
    producto({ id: 'refresco', nombre: 'refresco', codigo: '750refresco', unidad: 'pieza' }),
  ];
  dibujar(abrirTienda({ productos }).con(<Promociones />));
  tocar(boton('Nueva promoción'));
  escanear('750queso');
  tocar(boton('10 % menos'));
  expect(campo('Cuánto compra').value).toBe('0.01');
  tocar(boton('queso'));
  escanear('750refresco');
  expect(campo('Cuánto compra').value).toBe('1');
  // Going back to the kilo product must bring 0.01 back, not keep the 1 used for pieces.
  tocar(boton('refresco'));
  escanear('750queso');
  expect(campo('Cuánto compra').value).toBe('0.01');
});

test('por veces se cuenta desde uno; al regresar al descuento vale otra vez cualquier peso, o lo que alguien escribió', () => {
  const productos = ['queso', 'jamón'].map((id) =>
    producto({ id, nombre: id, codigo: `750${id}`, unidad: 'kg' }),
  );
  dibujar(abrirTienda({ productos }).con(<Promociones />));
  tocar(boton('Nueva promoción'));
  escanear('750queso');
  tocar(boton('10 % menos'));
  const alTocar = (...opciones: string[]) =>
    opciones.map((opcion) => {
      // Each value is read right after its tap, so the array shows every intermediate step.
      tocar(boton(opcion));
      return campo('Cuánto compra').value;
    });
  const IDA_Y_VUELTA = ['Algo más', 'Paga menos', 'Con tope por ticket', 'Todas las que junte'];
  // Choosing 'Algo más' or a cap per ticket shows 1; leaving either one shows 0.01 again.
  expect(alTocar(...IDA_Y_VUELTA, 'Algo más')).toEqual(['1', '0.01', '1', '0.01', '1']);
  tocar(boton('queso'));
  escanear('750jamón');
  expect(alTocar('Paga menos')).toEqual(['0.01']);
  // Once someone types 1, it must survive the whole round trip instead of falling back to 0.01.
  escribir(campo('Cuánto compra'), '1');
  expect(alTocar(...IDA_Y_VUELTA)).toEqual(['1', '1', '1', '1']);
});
