import { expect, it } from 'vitest';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { producto, proveedor, recepcion } from '../../reglas/proveedores/ejemplos.prueba.ts';
import type { Semillas } from '../../state/nucleo/fuente.ts';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { despacharHerramienta } from './despachar.ts';
import { FRASES } from './frases.prueba.ts';
import { FRASES_DE_MOSTRADOR } from './frasesDeMostrador.prueba.ts';
import { FRASES_QUE_ENGANAN } from './frasesQueEnganan.prueba.ts';

/**
 * Larger than the payments in the phrases shown, such as 300, 1000 or 1500, so that an amount is
 * not turned down for exceeding what is owed.
 */
const deuda = 5000;
/**
 * The likenesses are deliberate: two Coca-Colas, two clients named Juan, and Luis next to Luisa
 * force a choice or a careful match. The coca costs 18, so raising it by 2 equals leaving it at
 * 20, and its box holds 24, so "2 cajas" cannot pass as 2 units. Jitomate is sold by the kilo,
 * which makes 0.25 or 2.5 valid amounts. The double cast lets the records omit fields their types
 * would require.
 */
const SEMILLAS = {
  productos: [
    producto({
      id: 'coca600',
      nombre: 'Coca-Cola 600 ml',
      precio: 18,
      costo: 12,
      proveedorId: 'femsa',
      empaque: { nombre: 'Caja', contiene: 24 },
    }),
    producto({ id: 'coca25', nombre: 'Coca-Cola 2.5 L', precio: 38, costo: 30 }),
    producto({ id: 'pepsi', nombre: 'Pepsi 600 ml', precio: 17 }),
    producto({ id: 'jitomate', nombre: 'Jitomate', unidad: 'kg', precio: 30, categoria: 'verdura' }),
    producto({ id: 'zote', nombre: 'Jabón Zote', precio: 20 }),
    producto({ id: 'bolsas', nombre: 'Bolsa para basura' }),
    producto({ id: 'papas', nombre: 'Papas Sabritas', precio: 18, codigo: '7501011115279' }),
  ],
  clientes: [
    cliente({ id: 'maria', nombre: 'María López', deuda }),
    cliente({ id: 'juanp', nombre: 'Juan Pérez', deuda, telefono: '5511112222' }),
    cliente({ id: 'juanr', nombre: 'Juan Ruiz', deuda }),
    cliente({ id: 'milagros', nombre: 'Milagros Soto', deuda }),
  ],
  proveedores: [
    proveedor({ id: 'femsa', nombre: 'Coca-Cola FEMSA' }),
    proveedor({ id: 'bimbo', nombre: 'Bimbo' }),
    proveedor({ id: 'marinela', nombre: 'Marinela' }),
  ],
  recepciones: [
    recepcion({ proveedorId: 'femsa', total: 2000 }),
    recepcion({ id: 'pan', proveedorId: 'bimbo', total: 2000 }),
  ],
  solicitudes: [{ id: 'veladoras', texto: 'Veladoras', clave: 'veladoras', menciones: [new Date()] }],
  accesos: [
    { id: 'luis', nombre: 'Luis', rol: 'empleado', correo: '', telefono: '' },
    { id: 'luisa', nombre: 'Luisa', rol: 'empleado', correo: '', telefono: '' },
    { id: 'memo', nombre: 'Memo', rol: 'dueno', correo: '', telefono: '' },
  ],
  gastos: [
    { id: 'renta', categoria: 'Renta', descripcion: '', monto: 900, tipo: 'recurrente', activo: true },
  ],
  categorias: [
    { id: 'bebidas', nombre: 'Bebidas', subs: null, oculta: false },
    { id: 'verdura', nombre: 'Verdura', subs: null, oculta: false },
  ],
} as unknown as Partial<Semillas>;

/**
 * Opens the drawer before reading the shop, since a closed one makes tasks such as a debt payment
 * end in a refusal. The final `t()` has to come after `abrirCaja`, so that the returned state
 * already has the drawer open with 2000.
 */
function tiendaAbierta() {
  const { t } = abrirTienda(SEMILLAS);
  t().abrirCaja(2000);
  return t();
}

it.each([...FRASES, ...FRASES_QUE_ENGANAN, ...FRASES_DE_MOSTRADOR])(
  '«$dice», y el modelo pidió $modelo',
  ({ dice, antes = '', modelo, abre, con, entre }) => {
    const [herramienta, argumentos] = modelo;
    // Puts the earlier messages first and the last one at the end; `trim` removes the leading
    // space when there is no `antes`.
    const dicho = { todo: `${antes} ${dice}`.trim(), ultimo: dice };
    const despacho = despacharHerramienta(tiendaAbierta(), { herramienta, argumentos, id: 'x' }, { dicho });
    expect(despacho).toMatchObject({ flujo: abre, previo: con });
    // Checked only where the case lists choices. `toEqual` demands the same ids in the same order,
    // with none left over.
    if (entre) expect(despacho.opciones.map(({ id }) => id)).toEqual(entre);
  },
);

type Pedido = [herramienta: string, argumentos: Record<string, unknown>];
/**
 * Marinela has no delivery among the seeds, unlike the other two suppliers, so there is no
 * purchase of hers to get in the way of removing her.
 */
const BORRAR_PROVEEDOR: Pedido = ['eliminar_registro', { que: 'proveedor', cual: 'Marinela' }];
const PAGARLE: Pedido = ['pagar_proveedor', { proveedor: 'Bimbo' }];
/**
 * Memo is seeded as `dueno`, so this change takes permission away. That is why "ya no le des
 * permiso de dueño" agrees with it and "no le des permiso de empleado" rejects it.
 */
const HACERLO_EMPLEADO: Pedido = [
  'editar_dato',
  { campo: 'empleado.permiso', cual: 'Memo', valor: 'empleado' },
];
/**
 * Pausing is itself a way of stopping something: "ya no apuntes la renta" asks for it, while "no
 * pongas en pausa la renta" turns it down.
 */
const PAUSAR_LA_RENTA: Pedido = ['editar_dato', { campo: 'gasto.estado', cual: 'Renta', valor: 'pausado' }];

// A "no" counts against the action it refers to, not against the whole message. "No le pagues a
// Marinela, elimínala" lets the removal through, whereas nearly the same words about Bimbo stop a
// payment. Rows without a third element use the default, raising the zote by 2, so "no le subas 3
// al zote, súbele 2" is not a change of mind: the 3 is rejected and the 2 is what was proposed.
it.each<[dice: string, seArrepintio: boolean, modelo?: Pedido]>([
  ['no', true],
  ['mejor no', true],
  ['ya no le subas 2 al zote', true],
  ['al zote no le subas 2', true],
  ['nunca dije que le subieras 2 al zote', true],
  ['no le subas 3 al zote, súbele 2', false],
  ['Milagros me abonó 300, no le subas al zote', false],
  ['no me abras el cajón, imprime el ticket', false],
  ['no me abras el cajón, imprímeme el ticket', false],
  ['no me abras el cajón, mándame el corte', false],
  ['no me cobres las papas, ponme una coca', false],
  // Lo que se pide es apagar, quitar o perdonar.
  ['ya no cobres con tarjeta', false, ['editar_dato', { campo: 'tienda.acepta_tarjeta', valor: 'no' }]],
  [
    'ya no le des acceso a Luis',
    false,
    ['editar_dato', { campo: 'empleado.estado', cual: 'Luis', valor: 'sin_acceso' }],
  ],
  ['ya no cobres con tarjeta', false, ['editar_dato', { campo: 'tienda.acepta_tarjeta' }]],
  ['ya no le des permiso de dueño a Memo', false, HACERLO_EMPLEADO],
  ['no le des permiso de empleado a Memo', true, HACERLO_EMPLEADO],
  ['ya no apuntes la renta', false, PAUSAR_LA_RENTA],
  ['no pongas en pausa la renta', true, PAUSAR_LA_RENTA],
  ['ya no apuntes la renta', false, ['eliminar_registro', { que: 'gasto', cual: 'Renta' }]],
  ['ya no le cobres a Milagros', false, ['perdonar_deuda', { cliente: 'Milagros' }]],
  ['no le perdones la deuda a Milagros', true, ['perdonar_deuda', { cliente: 'Milagros' }]],
  ['no des de baja a Marinela', true, BORRAR_PROVEEDOR],
  ['no des a Marinela de baja', true, BORRAR_PROVEEDOR],
  ['no le pagues a Marinela, dalo de baja', false, BORRAR_PROVEEDOR],
  // Cada "no" habla de lo suyo.
  ['No le pagues a Marinela, elimínala', false, BORRAR_PROVEEDOR],
  ['No le pagues a Bimbo, elimínala', true, PAGARLE],
  ['no le pagues a marinela eliminala', false, BORRAR_PROVEEDOR],
  ['no le pagues a Marinela, hay que eliminarla', false, BORRAR_PROVEEDOR],
  ['elimina a Bimbo, no le pagues', true, PAGARLE],
  ['no le pagues a Bimbo, que no me ha pagado', true, PAGARLE],
  ['no le pagues a Bimbo, Milagros me abonó 300', false, ['abonar_deuda', { cliente: 'Milagros' }]],
  ['no le subas al zote, no se vende', true],
  ['no elimines a Marinela, págale', true, BORRAR_PROVEEDOR],
  ['no elimines a Bimbo, págale', false, PAGARLE],
  ['no elimines a Bimbo, mejor a Marinela', false, BORRAR_PROVEEDOR],
  ['no le perdones la deuda, cóbrale', true, ['perdonar_deuda', { cliente: 'Milagros' }]],
  ['no, quiero que la borres', false, BORRAR_PROVEEDOR],
  ['¿por qué no la has borrado?', false, BORRAR_PROVEEDOR],
  // Lo que ya no se quiere no se vuelve a proponer.
  ['no, no la borres', true, BORRAR_PROVEEDOR],
  ['mejor no la borres', true, BORRAR_PROVEEDOR],
  ['te dije que no la borraras', true, BORRAR_PROVEEDOR],
  ['no la vayas a borrar', true, BORRAR_PROVEEDOR],
  ['ya no la quiero borrar', true, BORRAR_PROVEEDOR],
  ['no la borres, mejor déjala', true, BORRAR_PROVEEDOR],
  ['ya no', true, BORRAR_PROVEEDOR],
  ['no, ya no quiero', true, BORRAR_PROVEEDOR],
  ['mejor ya déjala así', true, BORRAR_PROVEEDOR],
  ['no, no las quites', true, ['armar_ticket', { producto: 'Papas', quitar: true }]],
  ['mejor no le subas al zote', true],
  ['no le subas, mejor déjalo así', true],
  ['no le cobres a Juan Pérez, recuérdale su deuda', false, ['recordar_cobro', { cliente: 'Juan Pérez' }]],
  ['mejor no', true, ['perdonar_deuda', { cliente: 'Milagros' }]],
  ['ya no cobres con tarjeta', true, ['editar_dato', { campo: 'tienda.acepta_tarjeta', valor: 'sí' }]],
])(
  '«%s» es arrepentirse: %s (%j)',
  (dice, seArrepintio, modelo = ['actualizar_precio', { producto: 'Zote', ajuste: 2 }]) => {
    const [herramienta, argumentos] = modelo;
    // The earlier order to raise the zote is present in all rows, even those about something else,
    // so a bare "no" has a previous request to answer.
    const dicho = { todo: `súbele 2 al zote ${dice}`, ultimo: dice };
    const { motivo, mensaje } = despacharHerramienta(
      tiendaAbierta(),
      { herramienta, argumentos, id: 'x' },
      { dicho },
    );
    // Both sides become either false or the message. For a row marked false, the left side must be
    // false as well, so a refusal for another shop rule fails the case too, not just the
    // change-of-mind answer.
    expect(motivo === 'regla' && mensaje).toBe(seArrepintio && 'De acuerdo, no cambié nada.');
  },
);
