import { expect } from 'vitest';
import type { EntradaDeBusqueda } from '../../src/manual/busqueda/tipos.ts';
import type { TIEMPOS_DE_GUIA } from '../../src/state/guia.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';
import { irASeccion } from '../ayudas/teclado.ts';

declare const tiemposDeGuia: typeof TIEMPOS_DE_GUIA;
declare const tiendaDelBanco: () => ValorTienda | null;

/** Lo que abre algo distinto de una ventana, y cómo se nota. */
const SIN_VENTANA = new Map([
  ['inv-promos', '[data-guia="tab-promociones"][aria-selected="true"]'],
  ['pos-fijos', '[data-guia="pos-fijos"]:has-text("Listo")'],
  ['rp-pdf', '.exp'],
]);

/** No siempre están en la pantalla: se llega hasta su apartado. */
const A_VECES = /Versión nueva|actualizaciones-Historial|Imprimir el ticket/;

/** Cómo se nota que se llegó a donde se quería. */
function comoSeNota({ id, tipo, modulo, pasos, destino, ancla }: EntradaDeBusqueda): string {
  const ultimo = pasos.at(-1);
  const conocida = SIN_VENTANA.get(id);
  if (conocida) return conocida;
  if (ancla && !A_VECES.test(id)) return `[data-alumbrado="${ancla}"]`;
  if (destino?.proveedorId) return '.prov-detalle';
  if (destino?.productoId || destino?.clienteId) {
    const deQuien = destino.productoId ? 'producto' : 'cliente';
    return `[data-alumbrado="${deQuien}:${destino.productoId ?? destino.clienteId}"], .scrim`;
  }
  if (destino?.filtro) return '[data-guia="fc-filtro"] .sel-btn:not(:has-text("Todos"))';
  if (destino || (tipo === 'accion' && ultimo?.haz === 'clic'))
    return '.scrim [role="dialog"], .scrim[role="dialog"]';
  if (modulo === 'configuracion' && ultimo) return `${ultimo.sel}[aria-current]`;
  if (ultimo?.sel.includes('"tab-')) return `${ultimo.sel}[aria-selected="true"]`;
  return ultimo?.sel ?? `.page[data-pagina="${modulo}"]`;
}

/** Nadie mira: se camina sin las pausas que le dan tiempo de leer a una persona. */
export const caminarDePrisa = ({ pagina }: Programa) =>
  pagina.evaluate(() => {
    Object.assign(tiemposDeGuia, {
      vuelo: 30,
      alSenalar: 0,
      antesDelClic: 0,
      alFinal: 0,
      antesDeAbrir: 0,
      salida: 30,
    });
    // Lo alumbrado se apaga solo: se anota para poder revisarlo después.
    new MutationObserver((cambios) => {
      for (const { target } of cambios) {
        const { dataset, classList } = target as HTMLElement;
        if (classList.contains('es-alumbrado')) dataset.alumbrado = dataset.ancla;
      }
    }).observe(document.body, { subtree: true, attributeFilter: ['class'] });
  });

/** Lo que la tienda tiene guardado, para saber si algo lo cambió. */
export const loGuardado = ({ pagina }: Programa) =>
  pagina.evaluate(() => {
    const {
      productos,
      clientes,
      proveedores,
      ventas,
      carrito,
      movsCaja,
      cortes,
      gastos,
      ingresos,
      config,
      mermas,
    } = tiendaDelBanco()!;
    const deCaja = { movsCaja, cortes, gastos, ingresos };
    return JSON.stringify({ productos, clientes, proveedores, ventas, carrito, config, mermas, ...deCaja });
  });

/** Busca una entrada por su nombre, la elige y espera a que el guía termine. Contesta qué salió mal, si algo. */
export async function caminarHacia(programa: Programa, entrada: EntradaDeBusqueda): Promise<string | null> {
  const { pagina } = programa;
  await irASeccion(pagina, entrada.modulo === 'fiado' ? 'inventario' : 'fiado');
  await pagina.evaluate(() => {
    for (const lugar of document.querySelectorAll('[data-alumbrado]'))
      lugar.removeAttribute('data-alumbrado');
  });
  await pagina.getByLabel('Buscar en todo el sistema').fill(entrada.titulo);
  const opcion = pagina
    .locator('.bg-op')
    .filter({ has: pagina.getByText(entrada.titulo, { exact: true }) })
    .filter({ hasText: entrada.ruta.join('  ›  ') });
  await opcion.first().click();
  await pagina.waitForFunction(() => !document.querySelector('.guia'));

  const falta = pagina.locator('.toast-nota');
  const llego = pagina.locator(comoSeNota(entrada)).first();
  const resultado = await Promise.race([
    llego.waitFor({ timeout: 6000 }).then(
      () => null,
      () => `no llegó a ${comoSeNota(entrada)}`,
    ),
    falta
      .first()
      .textContent({ timeout: 6000 })
      .catch(() => new Promise<never>(() => {})),
  ]);
  const ventanas = await pagina.locator('.scrim:not([inert])').count();
  for (let i = 0; i < 8 && (await pagina.locator('.scrim, .exp').count()); i++) {
    await pagina.keyboard.press('Escape');
    await pagina.waitForTimeout(150);
  }
  if (await falta.count()) await falta.first().waitFor({ state: 'detached' });
  expect(await pagina.locator('.scrim').count()).toBe(0);
  return resultado ?? (ventanas > 2 ? `abrió ${ventanas} ventanas` : null);
}
