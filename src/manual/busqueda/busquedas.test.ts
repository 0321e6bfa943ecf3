/*
 * Measures the search with phrases as people type them, against the demo catalogue and three
 * clients. Each row has a phrase followed by the ids that would be a good answer, and one of them
 * among the first two results is enough. The phrases known to fail are listed apart, and the test
 * compares the failures with that exact list. So it breaks when a phrase stops working, and also
 * when one of the listed ones starts to work.
 */
import { expect, it } from 'vitest';
import { PRODUCTOS_DEMO, PROVEEDORES_DEMO } from '../../reglas/demo/catalogo.datos.ts';
import { buscarEntradas } from './buscarEntradas.ts';
import { indiceDe } from './indice.prueba.ts';

/**
 * The expected ids come from these records: the client "mari" is "cli-mari", and those starting
 * with "prod-" or "prov-" depend on the ids in the demo data. Changing an id there turns its
 * phrase into a failure here.
 */
const TIENDA = indiceDe({
  productos: PRODUCTOS_DEMO,
  proveedores: PROVEEDORES_DEMO,
  clientes: [
    { id: 'mari', nombre: 'Doña Mari', referencia: 'la de las gelatinas' },
    { id: 'beto', nombre: 'Beto Ramírez', referencia: 'el del taller' },
    { id: 'lupe', nombre: 'Lupe', referencia: 'casa azul' },
  ],
});

/** Como se teclea con un cliente enfrente, y lo que esa persona quería. */
const BUSQUEDAS: readonly [string, ...string[]][] = [
  ['se rompió', 'inv-merma'],
  ['caducado', 'inv-merma'],
  ['mermas', 'inv-merma'],
  ['llegó pedido', 'inv-reabastecer'],
  ['reabasteser', 'inv-reabastecer'],
  ['producto nuevo', 'inv-nuevo'],
  ['dar de alta', 'inv-nuevo'],
  ['subir precio', 'inv-editar'],
  ['contar mercancia', 'inv-conteo'],
  ['borrar producto', 'inv-baja'],
  ['ya no vendo', 'inv-baja'],
  ['ofertas', 'inv-promos'],
  ['lista de excel', 'inv-importar'],
  ['deshacer', 'inv-historial'],

  ['devolver', 'pos-devolucion'],
  ['regresaron un producto', 'pos-devolucion'],
  ['abrir cajón', 'pos-cajon'],
  ['apartar ticket', 'pos-espera'],
  ['reimprimir', 'pos-imprimir'],
  ['encargo', 'pos-faltante'],
  ['vender', 'mod-pos'],

  ['me deben', 'mod-fiado'],
  ['abono', 'fiado-abonar'],
  ['cliente nuevo', 'fiado-nuevo'],
  ['cobrar por whats', 'fiado-recordar'],
  ['no me pagó', 'fiado-perdonar'],
  ['doña mari', 'cli-mari'],
  ['el del taller', 'cli-beto'],
  ['lupita', 'cli-lupe'],

  ['que falta comprar', 'abas-surtir'],
  ['lista de compras', 'abas-surtir'],
  ['pagar al proveedor', 'abas-proveedores'],
  ['el de la fruta', 'prov-pv3'],
  ['producto defectuoso', 'abas-intercambio'],
  ['lo que piden', 'abas-pidieron'],

  ['abrir caja', 'fc-abrir'],
  ['cerrar caja', 'fc-corte'],
  ['hacer cuentas', 'fc-corte'],
  ['pagar la luz', 'fc-gasto'],
  ['sacar dinero', 'fc-sacar'],
  ['meter feria', 'fc-meter'],
  ['recargas', 'fc-ingreso'],
  ['movimientos', 'fc-movimientos'],

  ['cuánto vendí', 'rp-vendido'],
  ['ganancias', 'mod-reportes'],
  ['semana pasada', 'rp-comparar'],
  ['imprimir reporte', 'rp-pdf'],
  ['empleado nuevo', 'eq-crear'],
  ['turnos', 'eq-turnos'],
  ['otra computadora', 'suc-llave'],

  ['vascula', 'cfg-aparatos', 'aj-aparatos-Conectar mis aparatos'],
  ['impresora', 'cfg-aparatos', 'aj-aparatos-Conectar mis aparatos'],
  ['pantalla lenta', 'cfg-rendimiento'],
  ['colores', 'cfg-rendimiento', 'aj-rendimiento-Tono'],
  ['redondear', 'aj-cobro-Redondear al peso'],
  ['esconder ganancias', 'aj-cobro-Modo discreto'],

  ['cocas', 'prod-b1', 'prod-b2'],
  ['sopa marucha', 'prod-a4'],
  ['jabon sote', 'prod-c2'],
  ['papel de baño', 'prod-c3'],
];

/** De estas no hay palabra que agregar sin mover lo que otras encuentran, o nadie las escribió en la tienda. */
const NO_SALEN = ['contar mercancia', 'lupita', 'producto defectuoso', 'hacer cuentas', 'papel de baño'];

it('lo que se busca sale primero o segundo', () => {
  // Keeps the rows that fail. "vascula", for example, passes with either of its two ids, and is
  // kept only if neither is near the top.
  const perdidas = BUSQUEDAS.filter(([texto, ...buenas]) => {
    // Cut after the search, not by asking for a maximum of 2, so the results are ranked with the
    // usual maximum.
    const primeras = buscarEntradas(TIENDA, texto).slice(0, 2);
    return !primeras.some(({ entrada }) => buenas.includes(entrada.id));
  });
  // The order counts too: NO_SALEN has to follow the order of the rows in BUSQUEDAS. Comparing the
  // texts, and not just how many failed, makes the message say which phrase changed.
  expect(perdidas.map(([texto]) => texto)).toEqual(NO_SALEN);
});
