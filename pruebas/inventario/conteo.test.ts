/*
 * Counts stock with the scanner while things change underneath: the power goes out, another
 * register sells or the cloud stops answering. A data folder reused between openings carries the
 * unfinished work from one program to the next. What another register sold must not end up as a
 * shortage, so both tests compare the counts and the stock left in the cloud. The first also has
 * one real difference, to show that those are still recorded.
 */
import { expect } from 'vitest';
import type { Producto } from '../../src/base/tipos/catalogo.ts';
import type { Conteo } from '../../src/base/tipos/existencias.ts';
import { producto } from '../../src/reglas/proveedores/ejemplos.prueba.ts';
import { carpetaPasajera } from '../ayudas/carpeta.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import {
  apretar,
  conCursor,
  conSusDatos,
  contestar,
  darEnter,
  escanearEnVentana,
  irASeccion,
} from '../ayudas/teclado.ts';
import { abrirTurno, LA_ESQUINA, REFRESCO, venderRefresco } from '../ayudas/tienda.ts';
import { CONFIG } from '../jornada/tienda.ts';

/**
 * Four products with 10 pieces each and codes that differ only in the last digit, from 0 to 3.
 */
const REPISA = ['Arroz', 'Café', 'Frijol', 'Sal'].map((nombre, i) =>
  producto({ id: nombre, nombre, codigo: `750100000001${i}`, stock: 10 }),
);

const campoDe = ({ pagina }: Programa, nombre: string) => pagina.getByLabel(`Lo que hay de ${nombre}`);

/** Se escanea, se cuenta y se escribe. */
async function contar(caja: Programa, nombre: string, cuanto: string): Promise<void> {
  await caja.escanear(REPISA.find((p) => p.nombre === nombre)!.codigo!);
  // Typed before the cursor gets there, the quantity would land in another field.
  await conCursor(campoDe(caja, nombre));
  await caja.teclear(cuanto);
}

prueba(
  'se va la luz a medio conteo: sigue donde iba, y lo que otra caja vendió no es un faltante',
  async ({ abrir, abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    const poner = (p: Producto) => nube.escribir(`${ruta}/productos/${p.id}`, p);
    nube.escribir(`${ruta}/config/actual`, CONFIG);
    REPISA.forEach(poner);
    const datos = carpetaPasajera();
    // Lo que se guarda al vincularla llega al disco al cerrar: un apagón seguido se lo llevaría.
    await (await abrirCaja({ datos, banco: '' })).cerrar();
    const antes = await abrir({ datos, nube, banco: '' });
    await darEnter(antes.pagina.getByRole('button', { name: 'Inventario', exact: true }).first());
    // All four products must have arrived before scanning, or a code could find nothing.
    await antes.pagina.getByText('4 de 4').waitFor();
    await darEnter(antes.pagina.getByRole('button', { name: 'Pesar o contar' }));
    await conCursor(antes.pagina.getByRole('dialog').getByLabel('Buscar producto'));
    await antes.pagina.getByRole('switch').press('Space');
    for (const p of REPISA) await antes.escanear(p.codigo!);
    await antes.pagina.keyboard.press('Control+Enter');
    await contar(antes, 'Arroz', '10');
    await contar(antes, 'Café', '9');
    // La copia se escribe un momento después de la última tecla.
    await antes.pagina.waitForTimeout(600);
    await antes.cortarLaLuz();
    // Another register sells 2 of the 10 while this program is off.
    poner({ ...REPISA[0]!, stock: 8 });

    const caja = await abrir({ datos, nube, banco: '' });
    const { pagina } = caja;
    await expect.poll(() => campoDe(caja, 'Café').inputValue()).toBe('9');
    await pagina.getByText('Mientras contabas salieron 2 pz.').waitFor();
    // The count of 10 came before the sale, so 10 − 2 = 8 is expected and 8 remain: the difference
    // is 0.
    await darEnter(pagina.getByRole('button', { name: 'Conté antes de eso' }));
    // Enter se detiene en lo que falta por contestar, y de ahí sigue.
    await contar(caja, 'Café', '');
    await conCursor(pagina.getByRole('button', { name: 'Motivo de Café' }));
    await contestar(pagina);
    await darEnter(pagina.getByRole('radio', { name: 'Merma sin registrar' }));
    await conCursor(campoDe(caja, 'Frijol'));
    await caja.teclear('10');
    await contar(caja, 'Sal', '10');
    await conSusDatos(caja);
    await contestar(pagina);
    // Café is the one that differs, with 9 counted against 10, and so the one that needed a
    // reason.
    await pagina.getByText('4 productos contados: 3 cuadran y 1 con diferencia.').waitFor();
    await contestar(pagina);

    await expect
      .poll(() => nube.leerTodos<Conteo>(`${ruta}/conteos`).map(({ nombre, dif }) => [nombre, dif]))
      .toEqual(
        expect.arrayContaining([
          ['Arroz', 0],
          ['Café', -1],
          ['Frijol', 0],
          ['Sal', 0],
        ]),
      );
    // The stock ends as counted, except for Arroz, which keeps the 8 left by the sale and does not
    // go back to 10.
    await expect
      .poll(() =>
        nube
          .leerTodos<Producto>(`${ruta}/productos`)
          .map(({ id, stock }) => `${id} ${stock}`)
          .sort(),
      )
      .toEqual(['Arroz 8', 'Café 9', 'Frijol 10', 'Sal 10']);
  },
);

prueba(
  'con la nube sin contestar se cuenta, y lo que otra caja ya había vendido se corrige al llegar',
  async ({ abrir, abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos: [REFRESCO] });
    const datos = carpetaPasajera();
    const vendedora = await abrirCaja({ banco: '' });
    const antes = await abrirCaja({ datos, banco: '' });
    const hay = () => nube.leer(`${ruta}/productos/${REFRESCO.id}`)?.stock;
    await abrirTurno(vendedora);
    await venderRefresco(vendedora);
    // The first sale must reach the cloud before it is cut off, so both registers start from 39.
    await expect.poll(hay).toBe(39);
    await conSusDatos(antes);

    // From here the second sale stays in the register that made it: 38 are left, but the one
    // counting still has 39.
    await nube.servicio.cerrar();
    await contestar(vendedora.pagina);
    await venderRefresco(vendedora);
    const { pagina } = antes;
    await irASeccion(pagina, 'inventario');
    await apretar(pagina, 'Pesar o contar');
    await escanearEnVentana(antes, REFRESCO.codigo);
    await conCursor(pagina.getByLabel('Cuánto hay de verdad'));
    await antes.teclear('38');
    // With 39 on record, counting 38 looks like one missing piece, so a reason has to be given.
    await apretar(pagina, 'Faltante sin explicar');
    await apretar(pagina, /^Guardar conteo/);
    await apretar(pagina, 'Corregir existencia');
    await pagina.getByText('Existencia corregida').waitFor();
    await antes.cerrar();

    // Opened while the cloud is still off, so the pending count can come only from the data
    // folder.
    await abrir({ datos, nube, banco: '' });
    await nube.servicio.abrir();
    const contado = () => nube.leerTodos<Conteo>(`${ruta}/conteos`).map(({ real, dif }) => [real, dif]);
    // Once the other register's sale arrives, stock is 39 − 1 = 38, the same as counted. The
    // difference goes from −1 to 0, and no loss may remain.
    await expect.poll(contado).toEqual([[38, 0]]);
    await expect.poll(hay).toBe(38);
    await expect.poll(() => nube.leerTodos(`${ruta}/mermas`)).toEqual([]);
  },
);
