/*
 * Holds ready-made shop data and two keyboard routines, one that starts a shift with 200 in the
 * till and one that sells a single item and enters 500 as the money received.
 */
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { Programa } from './programa.ts';
import { apretar, conCursor, irASeccion, llenar } from './teclado.ts';

/** Con nombre, encargada y correo, la ventana abre directo en la tienda. */
export const LA_ESQUINA = {
  ...CONFIG_INICIAL,
  identidad: { negocio: 'La Esquina', encargado: 'Lupita', correo: 'lupita@tienda.mx', telefono: '' },
};

export const REFRESCO = { ...PRODUCTOS_DEMO[0]!, stock: 40, codigo: '0500000123457' };

export async function abrirTurno(caja: Programa): Promise<void> {
  await irASeccion(caja.pagina, 'pos');
  await apretar(caja.pagina, 'Abrir caja');
  await llenar(caja, 'Fondo inicial', '200');
}

/**
 * Does not go to the counter itself, so the search box must already be on screen and about to take
 * the cursor.
 */
export async function venderRefresco(caja: Programa): Promise<void> {
  const { pagina } = caja;
  await conCursor(pagina.getByLabel('Buscar producto'));
  await caja.escanear(REFRESCO.codigo);
  // The match is exact, so the ticket has to start empty: with an earlier item on it this wait
  // would time out.
  await pagina.getByText('1 producto', { exact: true }).waitFor();
  await apretar(pagina, /^Cobrar/);
  await llenar(caja, 'Monto recibido', '500');
}
