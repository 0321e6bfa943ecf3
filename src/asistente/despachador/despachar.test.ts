/*
 * Calls `despacharHerramienta` directly with actions such as a model or the tool menu would send,
 * and checks the answer that comes back: a proposal to authorise, a guided task, a navigation or a
 * refusal. A test opens its own shop and gets `t`, a function called again whenever current state
 * is needed, so that what `abrirCaja` or `agregar` changed is seen. Several cases also read the
 * shop afterwards, because dispatching must leave it untouched. Console spies stand in for the two
 * logging paths, unknown tool and internal failure.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { PRODUCTOS_DEMO } from '../../reglas/demo/catalogo.datos.ts';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import type { AccionIA } from '../../state/ia/tipos.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { frasesQueFaltan } from './abrirFlujo.ts';
import { despacharHerramienta, HERRAMIENTAS } from './despachar.ts';

/**
 * Leaves `argumentos` empty by default, so a test states just the arguments it is about.
 */
const accion = (herramienta: string, argumentos: Record<string, unknown> = {}): AccionIA => ({
  herramienta,
  argumentos,
  id: null,
});
/**
 * The price of 18 is the baseline for the first test, which proposes 20 and then expects 18 to be
 * still there. The debt of 300 leaves room for the payment of 50 tried further down.
 */
const SEMILLAS = { productos: [producto({ precio: 18 })], clientes: [cliente({ deuda: 300 })] };

// Without this, a silenced console would carry over into the next test, and call counts such as
// `toHaveBeenCalledOnce` would add up across the `it.each` cases.
afterEach(() => vi.restoreAllMocks());

// The same action gets two answers depending on the words. "el refresco a 20" contains the 20 the
// model sent, so the change is ready to confirm; "cambia el refresco" has no figure, so the
// model's 20 is dropped and the price is asked for.
it('lo que ya se sabe todo solo se autoriza, y hasta entonces no se escribe nada', () => {
  const { t } = abrirTienda(SEMILLAS);
  const cambio = accion('actualizar_precio', { producto: 'Refresco', precio_nuevo: 20 });
  expect(despacharHerramienta(t(), cambio, { dicho: 'el refresco a 20' })).toMatchObject({
    motivo: 'confirmar',
    mensaje: expect.stringMatching(/^Te lo dejo listo para autorizar: .*Refresco.*\$20\.00/),
  });
  expect(despacharHerramienta(t(), cambio, { dicho: 'cambia el refresco' })).toMatchObject({
    motivo: 'guiado',
    mensaje: 'Te abro el asistente para completar a cómo lo dejas.',
  });
  // Reads the shop again after both dispatches: a proposal, even a complete one, leaves the price
  // at 18.
  expect(t().productos[0]?.precio).toBe(18);
});

it('los centavos de un precio se entienden aunque el nombre traiga números', () => {
  const { t } = abrirTienda({ productos: [...PRODUCTOS_DEMO] });
  // Collects the products whose price was not understood instead of stopping at the first. A
  // number inside the product's name competes with 723.50 in the phrase, and 723.5 is unusual
  // enough not to be taken from the name by chance.
  const mal = PRODUCTOS_DEMO.filter(({ nombre }) => {
    const cambio = accion('actualizar_precio', { producto: nombre, precio_nuevo: 723.5 });
    const despacho = despacharHerramienta(t(), cambio, { dicho: `${nombre} a 723.50` });
    // A refusal may carry no `previo`, so its presence is tested first; a product that gets no
    // proposal counts as a failure too.
    return !('previo' in despacho) || despacho.previo.precioNuevo !== 723.5;
  });
  expect(mal.map(({ nombre }) => nombre)).toEqual([]);
});

// With no `dicho` there are no words to check against, so `al_cajon: true` is taken as it comes.
// `recurrente` and `metodoPago` are not sent and still appear in `previo`, filled in with
// defaults.
it('del menú llega sin nada dicho, y vale lo que trae', () => {
  const { t } = abrirTienda(SEMILLAS);
  t().abrirCaja(500);
  expect(despacharHerramienta(t(), accion('registrar_ingreso', { al_cajon: true }))).toMatchObject({
    flujo: 'ingreso',
    previo: { alCajon: true, recurrente: false, metodoPago: 'efectivo' },
  });
});

// The drawer is deliberately not opened here. The payment of 50 is below the debt of 300, so the
// closed drawer is what stops it.
it('lo que la tienda no permite se dice en vez de abrirse', () => {
  const { t } = abrirTienda(SEMILLAS);
  const abono = accion('abonar_deuda', { cliente: 'Luis Mora', monto: 50 });
  expect(despacharHerramienta(t(), abono)).toMatchObject({
    motivo: 'regla',
    mensaje: expect.stringMatching(/^La caja está cerrada/),
  });
});

// "constructor" and "__proto__" would be found on a plain object through its prototype; the lookup
// goes through a `Map`, where they are simply absent.
it.each(['constructor', '__proto__', 'volar', undefined as never])(
  'una herramienta que no existe (%s) se rechaza',
  (id) => {
    const advertir = vi.spyOn(console, 'warn').mockReturnValue();
    const { t } = abrirTienda();
    expect(despacharHerramienta(t(), accion(id), { dicho: 'hazlo' })).toMatchObject({
      motivo: 'regla',
      mensaje: 'Eso todavía no lo puedo hacer yo. Por ahora se hace en la pantalla.',
    });
    // Has to come before the null action below, which may log a warning of its own and break the
    // count of one.
    expect(advertir).toHaveBeenCalledOnce();
    expect(despacharHerramienta(t(), null as never)).toMatchObject({ motivo: 'regla' });
  },
);

it.each(['Mejor no', 'no, déjalo así', 'no le subas 2 al refresco'])(
  '«%s» no vuelve a proponer lo de antes',
  (ultimo) => {
    const { t } = abrirTienda(SEMILLAS);
    const dicho = { todo: `súbele 2 al refresco ${ultimo}`, ultimo };
    const otraVez = accion('actualizar_precio', { producto: 'Refresco', ajuste: 2 });
    expect(despacharHerramienta(t(), otraVez, { dicho })).toMatchObject({ motivo: 'regla' });
  },
);

// The ticket starts with 3 refrescos. Taking away one proposes leaving 2, since 3 - 1 = 2.
// `vaciar` with "quita los refrescos" shrinks to that product, and `quitar` with "ponle 2
// refrescos" turns into adding 2, because the words outweigh the flags. Only "vacía el ticket"
// empties it whole, even though a product was sent as well.
it.each([
  ['quítame un refresco', { cantidad: 1 }, 'dejar Refresco en 2 en el ticket'],
  ['quita los refrescos', { vaciar: true }, 'quitar Refresco del ticket'],
  ['no le pongas los refrescos', { quitar: true }, 'quitar Refresco del ticket'],
  ['no me cobres los refrescos, ponme un zote', { quitar: true }, 'quitar Refresco del ticket'],
  ['no, ponle 2 refrescos', { quitar: true, cantidad: 2 }, 'agregar 2 de Refresco'],
  ['vacía el ticket', { vaciar: true }, 'vaciar el ticket'],
])('del ticket se quita solo lo que se pidió: «%s»', (dicho, argumentos, propone) => {
  const { t } = abrirTienda(SEMILLAS);
  t().abrirCaja(500);
  t().agregar(t().productos[0], 3);
  const pedida = accion('armar_ticket', { producto: 'Refresco', ...argumentos });
  expect(despacharHerramienta(t(), pedida, { dicho }).mensaje).toContain(propone);
});

it('con argumentos que no son lo que deben, ninguna herramienta falla ni escribe', () => {
  // The dispatcher catches exceptions and logs them, so a handler that breaks would still return
  // an ordinary refusal. This spy is what reveals it.
  const fallo = vi.spyOn(console, 'error').mockReturnValue();
  const { t } = abrirTienda(SEMILLAS);
  t().abrirCaja(500);
  // Taken after opening the drawer, so that the opening movement is part of the starting point and
  // not counted as a change.
  const antes = JSON.stringify([t().productos, t().clientes, t().movsCaja, t().config]);
  const claves =
    'producto cliente proveedor nombre monto cantidad campo cual valor que hay fecha vendido pantalla categoria';
  // Values that defeat careless conversions: `NaN` passes a `typeof` check for number, and `{
  // toString: null }` throws when turned into text. They are tried first under each argument name
  // and then in place of the whole argument object.
  for (const basura of [{}, [], null, '__proto__', Number.NaN, true, { toString: null }]) {
    const argumentos = Object.fromEntries(claves.split(' ').map((clave) => [clave, basura]));
    for (const herramienta of HERRAMIENTAS.keys()) {
      despacharHerramienta(t(), accion(herramienta, argumentos), { dicho: 'haz algo' });
      despacharHerramienta(t(), accion(herramienta, basura as never));
    }
  }
  expect(fallo).not.toHaveBeenCalled();
  expect(JSON.stringify([t().productos, t().clientes, t().movsCaja, t().config])).toBe(antes);
});

it('si algo falla por dentro se contesta que no se hizo', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { t } = abrirTienda();
  // The spread makes a separate object, so the null list reaches the handler without damaging the
  // opened shop. Reading products from it throws, which exercises the `catch`.
  const rota = { ...t(), productos: null as never };
  expect(despacharHerramienta(rota, accion('registrar_merma', { producto: 'x' }))).toMatchObject({
    motivo: 'regla',
    mensaje: expect.stringMatching(/^Algo salió mal/),
  });
});

// The empty list means no permissions, yet inventory still opens. "Reportes" is recognised despite
// its capital letter, since the answer is about permission and not about an unknown screen.
it.each([
  ['inventario', { ok: true, mensaje: 'Te llevo a Inventario.', destino: { modulo: 'inventario' } }],
  ['Reportes', { ok: false, mensaje: 'No tienes permiso para esta sección. Pídeselo al dueño.' }],
  ['la luna', { ok: false, mensaje: 'No conozco esa pantalla. Dime el nombre como sale en el menú.' }],
  ['', { ok: false, mensaje: '¿A qué pantalla quieres que te lleve?' }],
])('a un empleado sin permisos que pide ir a «%s»', (pantalla, respuesta) => {
  const { t } = abrirTiendaComoEmpleado([]);
  expect(despacharHerramienta(t(), accion('abrir_pantalla', { pantalla }))).toMatchObject(respuesta);
});

// Leaving for inventory is refused while a charge is under way, but "pos" is accepted because it
// is where the charge already is.
it('con un cobro abierto no se deja el punto de venta', () => {
  const { t } = abrirTienda();
  const cobrando = { ...t(), cobroEnCurso: true };
  const ir = (pantalla: string) => despacharHerramienta(cobrando, accion('abrir_pantalla', { pantalla }));
  expect(ir('inventario').mensaje).toMatch(/^Termina el cobro/);
  expect(ir('pos').ok).toBe(true);
});

// At most two things are named and the rest are counted: three steps give two names and "1 cosa
// más", four give "2 cosas más". `pago` and `metodo` together yield a single phrase, and `xyz`
// adds one to the count.
it.each([
  [['producto'], 'qué producto es'],
  [['pago', 'metodo'], 'cómo se pagó'],
  [['producto', 'cantidad', 'total'], 'qué producto es, cuánto y 1 cosa más'],
  [['producto', 'cantidad', 'total', 'xyz'], 'qué producto es, cuánto y 2 cosas más'],
])('si faltan %j se dice «%s»', (pasos, frase) => {
  expect(frasesQueFaltan(pasos.map((id) => ({ id })))).toBe(frase);
});
