import { expect } from 'vitest';
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, conCursor, irASeccion, llenar } from '../ayudas/teclado.ts';

const REFRESCO = { ...PRODUCTOS_DEMO[0]!, stock: 40, codigo: '0500000123457' };
const IDENTIDAD = { negocio: 'La Esquina', encargado: 'Lupita', correo: 'lupita@tienda.mx', telefono: '' };

prueba(
  'después de una venta que la nube no aceptó, la siguiente empieza de cero, y al final entran las dos',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    nube.escribir(`${ruta}/config/actual`, { ...CONFIG_INICIAL, identidad: IDENTIDAD });
    nube.escribir(`${ruta}/productos/${REFRESCO.id}`, REFRESCO);
    const caja = await abrirCaja({ banco: '' });
    const { pagina } = caja;
    const vender = async () => {
      await conCursor(pagina.getByLabel('Buscar producto'));
      await caja.escanear(REFRESCO.codigo);
      await pagina.getByText('1 producto', { exact: true }).waitFor();
      await apretar(pagina, /^Cobrar/);
      await llenar(caja, 'Monto recibido', '500');
    };
    await irASeccion(pagina, 'pos');
    await apretar(pagina, 'Abrir caja');
    await llenar(caja, 'Fondo inicial', '200');

    nube.permitir(({ escribe, ruta: cual }) => !(escribe && cual.includes('/ventas/')));
    await vender();
    // La tienda sigue abierta: la que no entró espera en el diario, y no regresa al ticket.
    await vender();
    nube.permitir();
    const total = REFRESCO.precio;
    // Lo negado se vuelve a mandar cada medio minuto.
    const enLaNube = expect.poll(() => nube.leerTodos(`${ruta}/ventas`), { timeout: 60_000 });
    await enLaNube.toMatchObject([{ total }, { total }]);
  },
);
