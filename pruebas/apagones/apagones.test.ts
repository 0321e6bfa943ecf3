import { setTimeout as esperar } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Nube } from '../../plataforma/nube/index.ts';
import type { Producto } from '../../src/base/tipos/catalogo.ts';
import type { ResumenDia, Venta } from '../../src/base/tipos/ventas.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { carpetaPasajera } from '../ayudas/carpeta.ts';
import { vincular } from '../ayudas/nube.ts';
import { prueba } from '../ayudas/prueba.ts';
import { CHICA, GRANDE } from '../banco/medir.ts';
import { sembrarTienda } from '../banco/tienda.ts';

declare const tiendaDelBanco: () => ValorTienda | null;

// Con las demás pruebas van pocos. Para correr doscientos: APAGONES=70 TIENDA=grande, antes de la orden.
const { APAGONES = '2', TIENDA } = process.env;

/** Lo que pasa entre cobrar y el apagón: desde antes del disco hasta después de la nube. */
const DESPUES_DE_COBRAR_MS = [0, 1, 3, 6, 12, 25, 50, 100, 200, 400, 900];

const CONEXION: [nombre: string, preparar: (nube: Nube) => void | Promise<void>][] = [
  ['con internet', () => {}],
  ['sin internet', (nube) => nube.servicio.cerrar()],
  ['con respuestas que se pierden', (nube) => nube.estorbar(() => ({ perder: Math.random() < 0.7 }))],
];

prueba.for(CONEXION)(
  'lo cobrado %s está una sola vez, se vaya la luz cuando se vaya',
  // Una venta que se pierde de vez en cuando es una venta perdida: aquí no se repite.
  { timeout: 180_000 + Number(APAGONES) * 120_000, retry: 0 },
  async ([, preparar], { abrir, abrirTienda }) => {
    const { nube } = await abrirTienda();
    const tiendaId = sembrarTienda(nube, TIENDA === 'grande' ? GRANDE : CHICA);
    const ruta = `tiendas/${tiendaId}`;
    nube.escribir(`${ruta}/caja/actual`, { abierta: true, fondo: 0, empleado: null, desde: new Date() });
    nube.escribir(`${ruta}/productos/nuevo`, NUEVO);
    const datos = carpetaPasajera();
    const encender = () => abrir({ datos, nube, banco: '' });
    const primera = await encender();
    await vincular(primera, nube, tiendaId);
    await primera.pagina.waitForFunction(() => tiendaDelBanco()?.llegando === false, null, {
      timeout: 600_000,
    });
    await primera.cerrar();
    await preparar(nube);

    const avisadas = new Set<string>();
    for (let i = 0; i < Number(APAGONES); i++) {
      const caja = await encender();
      caja.pagina.on('console', (renglon) => {
        if (renglon.text().startsWith('avisada ')) avisadas.add(renglon.text().slice(8));
      });
      await caja.pagina.waitForFunction(() => tiendaDelBanco() !== null, null, { timeout: 120_000 });
      // Unas veces se cobra en cuanto abre, con las ventas todavía en camino.
      if (i % 2 === 1) await revisarLoQueSeVe(caja.pagina, avisadas);
      await caja.pagina.evaluate(cobrar);
      await esperar(DESPUES_DE_COBRAR_MS[Math.floor(Math.random() * DESPUES_DE_COBRAR_MS.length)]);
      await caja.cortarLaLuz();
    }

    nube.estorbar();
    await nube.servicio.abrir();
    const ultima = await encender();
    // Lo que se queda sin respuesta se manda otra vez, cada vez más tarde. Se pregunta por cada una: leer las cien mil de
    // una tienda grande detendría a la nube.
    const faltan = () => [...avisadas].filter((id) => !nube.leer(`${ruta}/ventas/${id}`));
    await expect.poll(faltan, { timeout: 200_000 }).toEqual([]);
    await esperar(2000); // lo que sobrara llegaría ahora
    await revisarLoQueSeVe(ultima.pagina, avisadas);
    const cobradas = nube.leerTodos<Venta>(`${ruta}/ventas`).filter(esDeAqui);
    const { stock } = nube.leer<Producto>(`${ruta}/productos/nuevo`)!;
    // Pudo dar la medianoche: son de un día o de otro.
    const vendidos = nube
      .leerTodos<ResumenDia>(`${ruta}/resumenes`)
      .reduce((suma, { productos }) => suma + (productos.nuevo?.cantidad ?? 0), 0);
    expect({ stock, vendidos }).toEqual({
      stock: NUEVO.stock - cobradas.length,
      vendidos: cobradas.length,
    });
    console.log(`${APAGONES} apagones: ${avisadas.size} ventas avisadas, ${cobradas.length} en la nube`);
  },
);

const NUEVO = { ...PRODUCTOS_DEMO[0]!, id: 'nuevo', nombre: 'Nuevo', stock: 1000, mayoreo: null };

const esDeAqui = ({ lineas }: Pick<Venta, 'lineas'>) => lineas[0]?.productoId === 'nuevo';

async function revisarLoQueSeVe(pagina: Page, avisadas: ReadonlySet<string>): Promise<void> {
  await pagina.waitForFunction(() => tiendaDelBanco()?.llegando === false, null, { timeout: 600_000 });
  const { vistas, quedan, delTurno } = await pagina.evaluate(() => {
    const { ventas, getProducto, resumenCaja } = tiendaDelBanco()!;
    const suyas = ventas.filter(({ lineas }) => lineas[0]?.productoId === 'nuevo');
    const vistas = suyas.map(({ id }) => id);
    return { vistas, quedan: getProducto('nuevo')?.stock, delTurno: resumenCaja.tickets };
  });
  expect(vistas).toEqual(expect.arrayContaining([...avisadas]));
  expect({ quedan, delTurno }).toEqual({ quedan: NUEVO.stock - vistas.length, delTurno: vistas.length });
}

/** Cobra un producto, o el ticket que volvió del apagón anterior, y avisa en la consola cuando la pantalla lo dice. */
function cobrar(): void {
  const tienda = () => tiendaDelBanco()!;
  if (tienda().carrito.length === 0) tienda().agregar(tienda().getProducto('nuevo')!, 1);
  const venta = tienda().cobrar({ pagos: [{ metodo: 'efectivo', monto: tienda().totales.subtotal }] });
  if (!venta) throw new Error(tienda().toasts.at(-1)?.texto);
  tienda().ticketCobrado();
  const reloj = setInterval(() => {
    if (!tienda().toasts.some(({ texto }) => texto.startsWith('Venta cobrada'))) return;
    clearInterval(reloj);
    console.log(`avisada ${venta.id}`);
  });
}
