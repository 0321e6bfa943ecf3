import { expect } from 'vitest';
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, conCursor, irASeccion, llenar } from '../ayudas/teclado.ts';

const REFRESCO = { ...PRODUCTOS_DEMO[0]!, stock: 40, codigo: '0500000123457' };
const IDENTIDAD = { negocio: 'La Esquina', encargado: 'Lupita', correo: 'lupita@tienda.mx', telefono: '' };

prueba(
  'lo que vendió sin internet una computadora desactivada espera en ella hasta que se activa',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    nube.escribir(`${ruta}/config/actual`, { ...CONFIG_INICIAL, identidad: IDENTIDAD });
    nube.escribir(`${ruta}/productos/${REFRESCO.id}`, REFRESCO);
    const caja = await abrirCaja({ banco: '' });
    const { pagina } = caja;
    await irASeccion(pagina, 'pos');
    await apretar(pagina, 'Abrir caja');
    await llenar(caja, 'Fondo inicial', '200');
    const equipos = () => nube.leerTodos<{ computadora: string }>(`${ruta}/equipos`);
    await expect.poll(equipos).toHaveLength(1);

    await caja.cortarInternet();
    await conCursor(pagina.getByLabel('Buscar producto'));
    await caja.escanear(REFRESCO.codigo);
    await pagina.getByText('1 producto', { exact: true }).waitFor();
    await apretar(pagina, /^Cobrar/);
    await llenar(caja, 'Monto recibido', '500');
    await pagina.getByText('Venta cobrada').first().waitFor();

    const mia = `${ruta}/dispositivos/${equipos()[0]!.computadora}`;
    nube.escribir(mia, { nombre: 'Caja', desactivada: true, desactivadaPor: 'Lupita' });
    await caja.volverInternet();
    await pagina.getByText('Queda 1 venta por mandar a la nube').waitFor();
    if (process.env.TARVI_FOTOS) await caja.foto(`${process.env.TARVI_FOTOS}/desactivada-con-ventas.png`);
    expect(nube.leerTodos(`${ruta}/ventas`)).toEqual([]);
    await apretar(pagina, 'Volver a activarla');
    await expect.poll(() => nube.leerTodos(`${ruta}/ventas`)).toMatchObject([{ total: REFRESCO.precio }]);
  },
);
