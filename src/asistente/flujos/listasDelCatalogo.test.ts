/*
 * Checks the flows that keep the shop's lists: goods that were missing, requests from customers,
 * and categories. They have to recognise what is already there before writing, so the tests set
 * typed text against seeded products, a registered request or an archived category. The store is
 * then read through t() to see whether a row was added, counted again or only marked.
 */
import { expect, it } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { FLUJO_CATEGORIA } from './categoria.ts';
import { FLUJO_FALTANTE } from './faltante.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_SOLICITUD } from './solicitud.ts';

const PRODUCTOS = [
  producto({ nombre: 'Refresco de cola' }),
  producto({ id: 'toronja', nombre: 'Refresco de toronja' }),
  producto({ id: 'pan', nombre: 'Pan de caja', stock: 0 }),
];
const apuntar = (texto: string) =>
  pedirFlujo(FLUJO_FALTANTE, { texto }, { semillas: { productos: PRODUCTOS } });

// A rejected text is also reported by faltan(), so it counts as not answered at all. "Cola" is
// refused because it points to a single product that has stock.
it.each([
  ['ya llegó el refresco', 'Eso suena a mercancía que llega'],
  ['3 refrescos', 'No lo apunté: "3 refrescos" lleva una cantidad delante'],
  ['Cola', 'Refresco de cola sí lo tienes: quedan 10 pz. No lo apunté como faltante.'],
])('«%s» no es algo que faltó', (texto, motivo) => {
  const flujo = apuntar(texto);
  expect(flujo.objecion()).toContain(motivo);
  expect(flujo.faltan()).toEqual(['texto']);
});

// "refresco" fits two seeded products, so the reply names neither; "pan" fits one, and its stock
// of 0 is what lets it be noted.
it.each([
  ['refresco', 'Apuntado: "refresco" en la lista de lo que te pidieron y no había.'],
  ['pan', 'Apuntado: "pan". Ya lo tienes en el catálogo como Pan de caja, pero está en cero.'],
])('«%s» se apunta', async (texto, mensaje) => {
  const flujo = apuntar(texto);
  expect([flujo.faltan(), flujo.objecion()]).toEqual([[], null]);
  expect(await flujo.hacer()).toMatchObject({ mensaje, destino: { solicitudClave: texto } });
  // Noting the same text again must raise veces to 2 on the one row, not add a second row.
  await flujo.hacer();
  expect(flujo.t().solicitudes).toMatchObject([{ texto, veces: 2 }]);
});

it('lo que pidieron se quita de la lista una sola vez, y se queda su historial', async () => {
  expect(pedirFlujo(FLUJO_SOLICITUD).objecion()).toBe('En «Lo que me pidieron» no hay nada pendiente.');
  const flujo = pedirFlujo(
    FLUJO_SOLICITUD,
    { yaLoTengo: true },
    { antes: (t) => t.registrarSolicitud('Pilas') },
  );
  expect(flujo.preguntas()).toEqual(['pedido']);
  flujo.contestar({ solicitudId: flujo.t().solicitudes[0]!.id });
  expect(flujo.resumen()).toEqual(['Pedido: Pilas', 'Se hace: Marcarlo como surtido']);
  expect(await flujo.hacer()).toMatchObject({ ok: true });
  // Marking the request as supplied keeps its row and its count; the second run finds it already
  // resolved and does nothing.
  expect(flujo.t().solicitudes).toMatchObject([{ resuelto: true, veces: 1 }]);
  expect((await flujo.hacer()).mensaje).toBe('Eso ya no estaba en la lista, así que no hice nada.');
});

it('una categoría archivada regresa; una que ya está no se repite', async () => {
  const crear = (nombre: string) =>
    pedirFlujo(FLUJO_CATEGORIA, { nombre }, { antes: (t) => t.archivarCategoria('lacteos') });
  expect(crear('BEBIDAS').objecion()).toBe('Ya tienes una categoría que se llama «Bebidas».');
  const regresa = crear('lacteos y huevo');
  expect(regresa.objecion()).toBeNull();
  expect((await regresa.hacer()).mensaje).toContain('ya tienes la categoría «Lácteos y huevo»');
  // 50 letters go in and the stored name is cut to 40.
  const larga = crear('x'.repeat(50));
  await larga.hacer();
  expect(larga.t().categoriasActivas.at(-1)?.nombre).toBe('x'.repeat(40));
});
