/*
 * Checks the search for ports, printers and network devices, and the installation of a USB ticket
 * printer, with fake sources in place of Windows. Each test builds a manager with the few pieces
 * it needs, and `cola` fills in a print queue that has nothing but `enviar`. The network test does
 * open real sockets, on this same computer.
 */
import { afterEach, expect, it } from 'vitest';
import type { ColaDeImpresion } from '../aparatos-nucleo/index.ts';
import { crearTicketeraSimulada, serieSimulada, servirEnRed } from '../aparatos-simulados/index.ts';
import type { Interfaces } from './barrido.ts';
import { crearGestor } from './index.ts';

const alTerminar: (() => unknown)[] = [];
afterEach(async () => {
  await Promise.all(alTerminar.splice(0).map((soltar) => soltar()));
});

/** Una cola de Windows que no sabe nada, salvo lo que se le diga. */
const cola = (parte: Partial<ColaDeImpresion> = {}) => ({ enviar: async () => null, ...parte });

const BLUETOOTH = 'BTHENUM\\X&AC67B2001122_C0';

it('junta los puertos y lo que Windows sabe de cada impresora', async () => {
  // COM10 goes in before COM2 and must come out after it: sorted as text it would stay first.
  // ttyS0 has to disappear because it isn't a COM port.
  const gestor = crearGestor({
    serie: serieSimulada({ COM10: { recibir() {} }, COM2: { recibir() {} }, ttyS0: { recibir() {} } }),
    impresoras: async () => [{ nombre: 'Caja' }, { nombre: 'POS-58' }],
    cola: cola({
      problemas: async () => [{ nombre: 'Serie', id: BLUETOOTH, codigo: 10 }],
      // 'Caja' gets its driver, address and default mark from here, while 'POS-58' is missing on
      // purpose and has to be described by its name alone. The device has no `servicio`, so it is
      // its name that makes USB001 count as a printer waiting to be installed.
      inventario: async () => ({
        impresoras: [
          {
            nombre: 'Caja',
            controlador: 'EPSON TM-T20II Receipt',
            puerto: 'IP_1',
            host: '10.0.0.9',
            puertoTcp: 9100,
            predeterminada: true,
            estado: '',
          },
        ],
        usbLibres: ['USB001'],
        dispositivos: [{ nombre: 'Compatibilidad con impresoras USB', id: '', servicio: '' }],
      }),
    }),
  });
  expect(await gestor.buscar()).toMatchObject({
    ok: true,
    puertos: [{ com: 'COM2' }, { com: 'COM10' }],
    impresoras: [
      { nombre: 'Caja', predeterminada: true, ticketera: true, papel: '80', host: '10.0.0.9' },
      { nombre: 'POS-58', predeterminada: false, controlador: '', ticketera: true, papel: '58' },
    ],
    usbSinInstalar: ['USB001'],
    problemas: [{ id: BLUETOOTH }],
    serie: true,
    simulados: true,
  });
  // La bitácora acompaña a los reportes que salen de la tienda.
  expect(JSON.stringify(gestor.leerBitacora())).not.toContain('AC67B2001122');
});

it('lo que no se puede leer queda vacío', async () => {
  const falla = async () => {
    throw new Error('no se pudo');
  };
  // Every source rejects, and still `buscar` must resolve. `serie` false tells ports that couldn't
  // be read from a computer that has none.
  const gestor = crearGestor({
    serie: { listar: falla, crear: falla },
    impresoras: falla,
    cola: cola({ problemas: falla, inventario: falla }),
  });
  expect(await gestor.buscar()).toEqual({
    ok: true,
    puertos: [],
    impresoras: [],
    usbSinInstalar: [],
    problemas: [],
    serie: false,
    simulados: false,
  });
});

it('en la red solo prueba vecinos de redes privadas, sin mandarles nada', async () => {
  const ticketera = crearTicketeraSimulada({ pausa: 1 });
  const { puerto, cerrar } = await servirEnRed(ticketera);
  alTerminar.push(cerrar);
  const direccion = (address: string, internal = false) => ({ address, internal, family: 'IPv4' });
  // Esta computadora hace de red entera: nada sale de ella.
  const interfaces = {
    lo: [direccion('127.0.0.1', true)],
    wan: [direccion('203.0.113.7')],
  } as unknown as Interfaces;
  const gestor = crearGestor({ cola: cola(), interfaces: () => interfaces });
  expect(await gestor.buscarEnRed({ puerto, extra: ['127.0.0.1', '127.0.0.2', 'no.es'] })).toEqual({
    ok: true,
    hosts: ['127.0.0.1'],
    puerto,
    redes: [],
  });
  // Lets the printer finish whatever it had received before checking that there was no job.
  await ticketera.reposar();
  expect(ticketera.trabajos).toEqual([]);
});

it('instala la ticketera USB que se pide, y solo esa', async () => {
  const pedidos: string[] = [];
  const gestor = crearGestor({
    cola: cola({
      async instalar(puerto) {
        pedidos.push(puerto);
        return { ok: false, codigo: 'SinPermisoInstalar' };
      },
    }),
  });
  // Lower case, four digits, text after the port and a value that isn't text: all four must be
  // turned down before reaching `instalar`, which the list of `pedidos` confirms below.
  for (const puerto of ['usb001', 'USB0001', 'USB001; algo', null])
    expect(await gestor.instalarTicketera({ puerto })).toEqual({ ok: false, codigo: 'ConexionInvalida' });
  expect(await gestor.instalarTicketera({ puerto: 'USB001' })).toMatchObject({
    codigo: 'SinPermisoInstalar',
  });
  expect(pedidos).toEqual(['USB001']);
  // A queue without `instalar` gets its own code, different from an installation that was refused.
  expect(await crearGestor({ cola: cola() }).instalarTicketera({ puerto: 'USB001' })).toMatchObject({
    codigo: 'SoloEnLaApp',
  });
});
