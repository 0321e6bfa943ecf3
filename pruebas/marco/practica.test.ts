import { expect } from 'vitest';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { clicEn } from '../../src/tutoriales/pasos/armar.ts';
import { vincular } from '../ayudas/nube.ts';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, conCursor, irASeccion, sinVentanas } from '../ayudas/teclado.ts';
import { teclearSinMirar } from '../ayudas/teclas.ts';
import { LA_ESQUINA } from '../ayudas/tienda.ts';
import { empezarExplicacion } from '../tutoriales/recorrer.ts';

declare const tiendaDelBanco: () => ValorTienda;

prueba(
  'con la llave puesta, antes del primer producto se pregunta si es de práctica; solo "Empezar" sale de ella',
  async ({ abrir, abrirTienda }) => {
    const { nube } = await abrirTienda();
    const { tiendaId } = nube.crearTienda();
    nube.escribir(`tiendas/${tiendaId}/config/actual`, LA_ESQUINA);
    const caja = await abrir({ nube, banco: 'abierta' });
    await vincular(caja, nube, tiendaId);
    const { pagina } = caja;
    const pregunta = pagina.getByRole('dialog', { name: '¿Practicas o es para tu tienda?' });
    const nombre = pagina.getByLabel('Nombre del producto');

    // La mano de un tutorial no tendría qué contestar.
    await irASeccion(pagina, 'inventario');
    const pasos = [
      { di: 'Lo abro.', durante: [clicEn(0, '[data-guia=inv-nuevo]')] },
      { di: 'Aquí se escribe.' },
    ];
    await empezarExplicacion(pagina, {
      id: 'prueba',
      titulo: 'Prueba',
      palabras: '',
      sinVolver: true,
      pasos,
    });
    await nombre.waitFor();
    await pagina.locator('.tut-capa').waitFor({ state: 'detached' });
    await irASeccion(pagina, 'pos');

    // Ni lo que ya se iba a escribir ni un código la contestan.
    await teclearSinMirar(pagina, 'F2 coca Space cola Enter 5 Enter');
    await pregunta.waitFor();
    await caja.escanear('7500000712208');
    await pagina.keyboard.press('Enter');
    expect(await pregunta.isVisible()).toBe(true);
    await pagina.keyboard.press('Escape');
    await sinVentanas(pagina);

    await pagina.keyboard.press('F2');
    await apretar(pagina, 'Seguir practicando');
    await conCursor(nombre);
    await pagina.keyboard.press('Escape');
    await sinVentanas(pagina);
    await pagina.keyboard.press('F2');
    await conCursor(nombre);

    // Cada vez que se abre Tarvi, y también si el guía es quien lleva hasta ahí.
    await pagina.reload();
    await pagina.getByLabel('Buscar en todo el sistema').fill('importar de excel');
    await pagina.keyboard.press('Enter');
    await pregunta.waitFor();
    expect(await pagina.evaluate(() => tiendaDelBanco().productos.length)).toBeGreaterThan(0);
    await apretar(pagina, 'Empezar');
    await expect.poll(() => pagina.evaluate(() => tiendaDelBanco()?.productos)).toEqual([]);
    await irASeccion(pagina, 'pos');
    await pagina.keyboard.press('F2');
    await conCursor(nombre);
  },
);
