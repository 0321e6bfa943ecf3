import type { Programa } from '../ayudas/programa.ts';
import type { Fila, TiendaAbierta } from './filas.ts';

/** Recarga la página con el asistente encendido, o sin él: los demás renglones se miden como se vende. */
async function ponerChat({ programa, completa }: TiendaAbierta, si: boolean): Promise<void> {
  const direccion = new URL(programa.pagina.url());
  if (si) direccion.searchParams.set('chat', '');
  else direccion.searchParams.delete('chat');
  await programa.pagina.goto(direccion.href);
  await completa(programa);
}

/** Mandarla es un solo trabajo de la librería de la nube, y no cuenta. */
async function cuadroHastaQueSale({ pagina }: Programa): Promise<number> {
  const cuadros = await pagina.evaluateHandle(() => {
    const largos: PerformanceEntry[] = [];
    new PerformanceObserver((lista) => largos.push(...lista.getEntries())).observe({
      type: 'long-animation-frame',
    });
    return largos;
  });
  await pagina.keyboard.type('súbele 2 pesos a la coca', { delay: 60 });
  // Buscar la ventana recorre la página: hasta que la pregunta sale, solo se escucha la red.
  const salida = pagina.waitForRequest((pedido) => pedido.url().endsWith('/iaChat'));
  await pagina.keyboard.press('Enter');
  await salida;
  await pagina.getByRole('dialog', { name: 'Cambiar precio' }).waitFor();
  return cuadros.evaluate((largos) => {
    const pedidos = performance.getEntriesByType('resource');
    const salio = pedidos.findLast(({ name }) => name.endsWith('/iaChat'))!.startTime;
    return largos
      .filter(({ startTime, duration }) => startTime + duration < salio)
      .reduce((mayor, { duration }) => Math.max(mayor, duration), 0);
  });
}

export default {
  nombre: 'El cuadro más largo al preguntarle al asistente, hasta que la pregunta sale',
  unidad: 'ms',
  async medir(tienda) {
    const { programa } = tienda;
    await ponerChat(tienda, true);
    await programa.pagina.waitForTimeout(4000);
    await programa.pagina.keyboard.press('F1');
    // El campo toma el cursor, y los nombres de los productos se preparan mientras nadie teclea.
    await programa.pagina.waitForTimeout(3000);
    return cuadroHastaQueSale(programa).finally(() => ponerChat(tienda, false));
  },
} satisfies Fila;
