import type { Nube } from '../../plataforma/nube/index.ts';
import type { EntradaDeBusqueda } from '../../src/manual/busqueda/tipos.ts';
import { PRODUCTOS_DEMO, PROVEEDORES_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { generarHistoriaDemo } from '../../src/reglas/demo/historia.ts';
import type { TIEMPOS_DE_GUIA } from '../../src/state/guia.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';

declare const tiemposDeGuia: typeof TIEMPOS_DE_GUIA;
declare const tiendaDelBanco: () => ValorTienda | null;

const LLEGAR_MS = 8000;
const CERRARSE_MS = 150;
/** Ninguna ventana de las que abre el buscador tiene tantas encima. */
const ESCAPES = 10;

/** Lo que abre algo distinto de una ventana, y cómo se nota. */
const SIN_VENTANA = new Map([
  ['inv-promos', '[data-guia="tab-promociones"][aria-selected="true"]'],
  ['pos-fijos', '[data-guia="pos-fijos"]:has-text("Listo")'],
  ['rp-pdf', '.exp'],
  // Ya abierta, lo dice.
  ['fc-abrir', '.scrim, .toast:has-text("La caja ya está abierta")'],
]);

/** No siempre están en la pantalla: se llega hasta su apartado. */
const A_VECES = /Versión nueva|actualizaciones-Historial|Imprimir el ticket/;

/** Cómo se nota que se llegó a donde se quería. */
function comoSeNota({ id, tipo, modulo, pasos, destino, ancla }: EntradaDeBusqueda): string {
  const ultimo = pasos.at(-1);
  const conocida = SIN_VENTANA.get(id);
  if (conocida) return conocida;
  if (ancla && !A_VECES.test(id)) return `[data-alumbrado="${ancla}"]`;
  const { proveedorId, productoId, clienteId, filtro } = (destino ?? {}) as Record<
    string,
    string | undefined
  >;
  if (proveedorId) return '.prov-detalle';
  if (productoId) return `[data-alumbrado="producto:${productoId}"], .scrim`;
  if (clienteId) return `[data-alumbrado="cliente:${clienteId}"], .scrim`;
  if (filtro) return '[data-guia="fc-filtro"] .sel-btn:not(:has-text("Todos"))';
  if (destino || (tipo === 'accion' && ultimo?.haz === 'clic'))
    return '.scrim [role="dialog"], .scrim[role="dialog"]';
  if (modulo === 'configuracion' && ultimo) return `${ultimo.sel}[aria-current]`;
  if (ultimo?.sel.includes('"tab-')) return `${ultimo.sel}[aria-selected="true"]`;
  return ultimo?.sel ?? `.page[data-pagina="${modulo}"]`;
}

/** Con algo de todo: una libreta vacía no tiene lista que señalar. */
export function llenarTienda(nube: Nube, ruta: string): void {
  const { clientes, ventas } = generarHistoriaDemo({
    productos: PRODUCTOS_DEMO,
    encargado: 'Lupita',
    ahora: Date.now(),
  });
  const listas = {
    productos: PRODUCTOS_DEMO,
    proveedores: PROVEEDORES_DEMO,
    clientes,
    ventas: ventas.slice(0, 20),
  };
  for (const [nombre, lista] of Object.entries(listas))
    nube.sembrar(`${ruta}/${nombre}`, lista.length, (i) => ({ ...lista[i]!, __orden: i }));
}

/** Lo que se encuentra además de lo fijo: un producto, un cliente y un proveedor de la tienda. */
export const laTienda = ({ pagina }: Programa) =>
  pagina.evaluate(() => {
    const uno = (lista: readonly { id: string; nombre: string }[]) =>
      lista.slice(0, 1).map(({ id, nombre }) => ({ id, nombre }));
    const { productosEnVenta, clientes, proveedores } = tiendaDelBanco()!;
    return { productos: uno(productosEnVenta), clientes: uno(clientes), proveedores: uno(proveedores) };
  });

/** Camina hasta cada una y contesta a cuáles no llegó, o si la tienda cambió por haber caminado. */
export async function caminarATodo(
  programa: Programa,
  entradas: readonly EntradaDeBusqueda[],
): Promise<string[]> {
  await caminarDePrisa(programa);
  const antes = await loGuardado(programa);
  const fallas: string[] = [];
  for (const entrada of entradas) {
    const falla = await caminarHacia(programa, entrada);
    if (falla) fallas.push(`${entrada.id}: ${falla}`);
  }
  if ((await loGuardado(programa)) !== antes) fallas.push('algo se escribió en la tienda');
  return fallas;
}

/** Nadie mira: se camina sin las pausas que le dan tiempo de leer a una persona. */
const caminarDePrisa = ({ pagina }: Programa) =>
  pagina.evaluate(() => {
    const deLeer = { vuelo: 30, alSenalar: 0, antesDelClic: 0, alFinal: 0, antesDeAbrir: 0, salida: 30 };
    Object.assign(tiemposDeGuia, deLeer);
    // Lo alumbrado se apaga solo: se anota para poder revisarlo después.
    new MutationObserver((cambios) => {
      for (const { target } of cambios) {
        const { dataset, classList } = target as HTMLElement;
        if (classList.contains('es-alumbrado')) dataset.alumbrado = dataset.ancla;
      }
    }).observe(document.body, { subtree: true, attributeFilter: ['class'] });
  });

const loGuardado = ({ pagina }: Programa) =>
  pagina.evaluate(() => {
    const t = tiendaDelBanco()!;
    const deCaja = [t.caja, t.movsCaja, t.cortes, t.gastos, t.ingresos];
    return JSON.stringify([
      t.productos,
      t.clientes,
      t.proveedores,
      t.ventas,
      t.carrito,
      t.config,
      t.mermas,
      deCaja,
    ]);
  });

async function caminarHacia(programa: Programa, entrada: EntradaDeBusqueda): Promise<string | null> {
  const { pagina } = programa;
  const otra = entrada.modulo === 'fiado' ? 'inventario' : 'fiado';
  // Sin teclado: el mostrador que apenas llega se queda con el cursor.
  await pagina.locator(`.rail [data-modulo="${otra}"]`).dispatchEvent('click');
  await pagina.locator(`.page[data-pagina="${otra}"]`).waitFor();
  await pagina.evaluate(() => {
    for (const lugar of document.querySelectorAll('[data-alumbrado]'))
      lugar.removeAttribute('data-alumbrado');
  });
  await pagina.getByLabel('Buscar en todo el sistema').fill(entrada.titulo);
  await pagina
    .locator('.bg-op')
    .filter({ has: pagina.getByText(entrada.titulo, { exact: true }) })
    .filter({ hasText: entrada.ruta.join('  ›  ') })
    .first()
    .click();
  await pagina.waitForFunction(() => !document.querySelector('.guia'));

  const lugar = comoSeNota(entrada);
  const nota = pagina.locator('.toast-nota');
  await pagina
    .locator(lugar)
    .or(nota)
    .first()
    .waitFor({ timeout: LLEGAR_MS })
    .catch(() => {});
  const dicho = (await nota.count()) > 0 ? await nota.first().textContent() : null;
  const llego = (await pagina.locator(lugar).count()) > 0;
  const ventanas = await pagina.locator('.scrim:not([inert])').count();
  const abiertas = pagina.locator('.scrim, .exp');
  for (let i = 0; (await abiertas.count()) > 0; i++) {
    // Lo que no se cierra taparía a las que siguen.
    if (i === ESCAPES) throw new Error(`${entrada.id}: Escape no cierra lo que abrió.`);
    await pagina.keyboard.press('Escape');
    await pagina.waitForTimeout(CERRARSE_MS);
  }
  await nota.waitFor({ state: 'detached' });

  if (dicho) return dicho === entrada.falta ? null : dicho;
  if (ventanas > 1) return `abrió ${ventanas} ventanas`;
  return llego ? null : `no llegó a ${lugar}`;
}
