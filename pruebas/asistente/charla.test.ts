import { join } from 'node:path';
import { expect } from 'vitest';
import { cliente } from '../../src/reglas/clientes/ejemplos.prueba.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { revisarAccesibilidad } from '../ayudas/accesibilidad.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { conCursor, contestar } from '../ayudas/teclado.ts';
import { Cajera } from '../jornada/cajera.ts';
import { abrirLaEsquina } from '../jornada/tienda.ts';

const COCA = {
  ...PRODUCTOS_DEMO.find(({ nombre }) => nombre.startsWith('Coca-Cola 600'))!,
  precio: 18,
  costo: 12,
  stock: 40,
  codigo: '0500000123464',
};
const MARIA = cliente({ id: 'maria', nombre: 'María López', deuda: 500 });

declare const tiendaDelBanco: () => ValorTienda | null;

/** `FOTOS=carpeta` guarda cómo se ve cada turno, en los dos tamaños de ventana. */
const { FOTOS } = process.env;

prueba('una mañana con el asistente abierto, sin soltar el teclado', async ({ abrirTienda }) => {
  const { nube, ruta, abrirCaja } = await abrirLaEsquina({ abrirTienda });
  nube.escribir(`${ruta}/productos/${COCA.id}`, COCA);
  nube.escribir(`${ruta}/clientes/${MARIA.id}`, MARIA);
  const programa = await abrirCaja({ banco: 'chat' });
  const { pagina } = programa;
  const [lupita, memo] = [new Cajera(programa), new Cajera(await abrirCaja({ banco: '' }))];
  const deLaNube = <T>(lugar: string) => nube.leer(`${ruta}/${lugar}`) as T;
  const producto = () => deLaNube<{ precio: number; stock: number }>(`productos/${COCA.id}`);

  const chat = pagina.getByRole('dialog', { name: 'Asistente de Tarvi' });
  const campo = chat.getByRole('textbox');
  const tarea = (nombre: string | RegExp) => pagina.getByRole('dialog', { name: nombre });
  const alLado = (nombre: string) => pagina.getByRole('complementary', { name: nombre });
  const dice = (texto: string | RegExp) => chat.getByText(texto).last().waitFor();

  const sinFallasDeAcceso = async () => expect(await revisarAccesibilidad(pagina)).toEqual([]);

  let turno = 0;
  const retratar = async () => {
    turno += 1;
    if (!FOTOS) return;
    for (const [ancho, alto] of [
      [1000, 667],
      [1222, 800],
    ] as const) {
      await programa.medir(ancho, alto);
      await pagina.waitForTimeout(500);
      await programa.foto(join(FOTOS, `${String(turno).padStart(2, '0')}-${ancho}.png`));
    }
    const pintar = (tono: string) =>
      pagina.evaluate((tema) => Object.assign(document.documentElement.dataset, { tema }), tono);
    await pintar('claro');
    await programa.foto(join(FOTOS, `${String(turno).padStart(2, '0')}-claro.png`));
    await pintar('sistema');
  };
  const preguntar = async (texto: string) => {
    await conCursor(campo);
    await pagina.keyboard.insertText(texto);
    await contestar(pagina);
  };
  /** Un Enter de más, de quien venía contestando, no autoriza. */
  const autorizar = async () => {
    await pagina.getByRole('button', { name: /^(Autorizar|Finalizar)/ }).waitFor();
    await pagina.waitForTimeout(800);
    await pagina.keyboard.press('Enter');
  };

  await lupita.abrirCaja('200');
  await memo.irAlMostrador();
  await pagina.keyboard.press('F1');

  // Una cifra, que la página busca en la tienda, y una tabla.
  await preguntar('¿Cuánto llevo vendido hoy?');
  await dice(/^Llevas \$0.00 en 0 tickets/);
  await retratar();
  await preguntar('Hazme una tabla de lo que más se vende');
  await alLado('Producto').waitFor();
  await sinFallasDeAcceso();
  await retratar();
  // En una ventana chica la tabla tapa el chat: Escape la cierra a ella.
  await programa.medir(1000, 667);
  await pagina.keyboard.press('Escape');
  await alLado('Producto').waitFor({ state: 'detached' });
  await chat.waitFor();
  await programa.medir(1222, 800);
  // El botón se va con el foco: lo que se escriba después es para el asistente, no para el ticket.
  await preguntar('Hazme una tabla de lo que más se vende');
  await alLado('Producto').getByRole('button', { name: 'Cerrar los datos' }).click();
  await conCursor(campo);
  await chat.getByRole('button', { name: 'Empezar de cero' }).click();
  await conCursor(campo);
  await chat.getByText('Pregúntale lo que quieras').click();
  await conCursor(campo);
  // Sin nada escrito está apagado.
  await chat.getByRole('button', { name: 'Enviar' }).click({ force: true });
  await conCursor(campo);

  // Con algo en el ticket, Enter en una herramienta del menú la abre; no cobra.
  await programa.escanear(COCA.codigo);
  await lupita.apretar('Tab', 'Enter');
  await pagina.getByRole('navigation', { name: 'Herramientas del asistente' }).waitFor();
  await pagina.keyboard.type('merma', { delay: 60 });
  // Lo que el mostrador tarda en recuperar el cursor.
  await pagina.waitForTimeout(800);
  await pagina.keyboard.press('Enter');
  await tarea('Declarar merma').waitFor();
  expect(await pagina.getByRole('dialog', { name: 'Cobrar' }).count()).toBe(0);
  await pagina.keyboard.press('Escape');

  // La mesa sigue lo que la otra caja vende mientras tanto.
  await preguntar('Una gráfica de lo de hoy');
  const mesa = alLado('Lo vendido hoy');
  await mesa.getByText('$18.50').first().waitFor({ state: 'detached' });
  await memo.atenderATodos([['1 refresco', '18.50', '20']]);
  await mesa.getByText('$18.50').first().waitFor();
  await sinFallasDeAcceso();
  await retratar();
  await preguntar('¿Y cuánto llevo vendido hoy?');
  await dice(/^Llevas \$18.50 en 1 ticket,/);

  // Lo que se escanea a media pregunta va al ticket, y lo escrito se queda.
  await pagina.keyboard.insertText('Súbele 2 pesos a la coca de 600');
  await programa.escanear(COCA.codigo);
  await pagina.getByText('1 producto').waitFor();
  expect(await campo.inputValue()).toBe('Súbele 2 pesos a la coca de 600');
  await pagina.keyboard.press('Enter');
  await tarea('Cambiar precio').waitFor();
  await retratar();
  await autorizar();
  await dice('Ver cambio');
  await expect.poll(producto).toMatchObject({ precio: 20 });

  await preguntar('Súbele 2 pesos a la coca de 600');
  await tarea('Cambiar precio').waitFor();
  // El Enter del lector no autoriza.
  await pagina.waitForTimeout(800);
  await programa.escanear(COCA.codigo);
  await pagina.waitForTimeout(300);
  await tarea('Cambiar precio').getByText('¿Autorizas este cambio?').waitFor();
  expect(producto()).toMatchObject({ precio: 20 });
  await pagina.keyboard.press('Escape');
  await dice('Rechazaste el cambio: no se tocó nada.');
  await preguntar('Mejor no');
  await dice('De acuerdo, no cambié nada.');
  await retratar();

  // Mientras contesta se vuelve al mostrador: lo que se teclea ahí no autoriza nada, y la propuesta espera.
  let soltar = () => {};
  const listo = new Promise<void>((seguir) => {
    soltar = seguir;
  });
  await pagina.route('**/iaChat', (ruta) => listo.then(() => ruta.continue()));
  await preguntar('Súbele 2 pesos a la coca de 600');
  await pagina.keyboard.press('Escape');
  await conCursor(pagina.getByPlaceholder(/código/));
  soltar();
  await pagina.getByText('El asistente ya tiene lo que pediste').waitFor();
  await pagina.unroute('**/iaChat');
  expect(await tarea('Cambiar precio').count()).toBe(0);
  await pagina.keyboard.press('F1');
  await tarea('Cambiar precio').waitFor();
  expect(await pagina.evaluate(() => tiendaDelBanco()?.toasts)).toEqual([]);
  await pagina.keyboard.press('Escape');

  // Faltan tres datos: el lector dice cuál, y lo demás se contesta con el teclado.
  await preguntar('Apunta una merma');
  await tarea('Declarar merma').getByText('Paso 1 de 3').waitFor();
  await retratar();
  await conCursor(tarea('Declarar merma').getByRole('textbox'));
  await programa.escanear(COCA.codigo);
  await lupita.apretar('Enter');
  await conCursor(tarea('Declarar merma').getByRole('textbox'));
  // Lo de atrás se toca, y se sigue contestando.
  await pagina.locator('.pos-top h2').click();
  await conCursor(tarea('Declarar merma').getByRole('textbox'));
  await programa.teclear('3');
  await tarea('Declarar merma').getByText('Paso 3 de 3').waitFor();
  await retratar();
  // Ni sus cifras contestan.
  await programa.escanear(COCA.codigo);
  expect(await tarea('Declarar merma').locator('.es-elegida').count()).toBe(0);
  await lupita.apretar('1');
  await lupita.apretar('Enter');
  await autorizar();
  await dice(/^Apunté|^Registré|^Di de baja|merma/);
  await expect.poll(producto).toMatchObject({ stock: 37 });
  await retratar();

  await preguntar('¿Qué existencia tengo de coca?');
  await dice(/^Quedan 37 pz de Coca-Cola 600/);

  // Cada tarea se abre cuando terminó la anterior; de cinco más se hacen tres.
  await preguntar('Haz varias cosas');
  for (const una of [/gasto/i, /cliente/i, /merma/i]) {
    await tarea(una).waitFor();
    await lupita.apretar('Escape');
  }
  await conCursor(tarea('Nueva categoría').getByRole('textbox'));
  await programa.teclear('Veladoras');
  await autorizar();
  await dice(/ya tienes la categoría «Veladoras»/);
  await retratar();

  // Lo que no está en la tienda espera un sí.
  await preguntar('¿Cómo va a estar el clima?');
  await dice('¿Te lo contesto con lo que sé?');
  await preguntar('órale');
  await dice(/«¿Cómo va a estar el clima\?»/);
  await preguntar('Llévame al inventario');
  await pagina.locator('.page[data-pagina="inventario"]').waitFor();
  await retratar();

  await programa.cortarInternet();
  await preguntar('¿Quién me debe más?');
  await dice(/Revisa tu internet/);
  await retratar();
  await programa.volverInternet();
  await preguntar('LimiteDePeticiones');
  await dice(/demasiad|límite|espera/i);
  await preguntar('ErrorRaro');
  await dice('No pude contestar.');
  await preguntar('MalHecha');
  await dice('Te lo dejé a la izquierda: Lo que pediste.');
  await preguntar('¿Quién me debe más?');
  await alLado('Quién te debe').getByText('María López').waitFor();
  await retratar();

  // La otra caja cierra el turno mientras un abono espera a que lo autoricen: ya no hay cajón al que entre.
  await preguntar('Doña Mari me abonó 300');
  const abono = tarea('Abono de fiado');
  await abono.waitFor();
  await retratar();
  await memo.cerrarCaja(218.5, '0');
  await abono.getByText('La caja está cerrada').waitFor();
  await autorizar();
  await retratar();
  expect(await abono.getByRole('button', { name: /^Autorizar/ }).isDisabled()).toBe(true);
  await sinFallasDeAcceso();
  await pagina.keyboard.press('Escape');
  await dice('Rechazaste el cambio: no se tocó nada.');
  expect(deLaNube(`clientes/${MARIA.id}`)).toMatchObject({ deuda: 500 });
  await preguntar('¿Cuánto llevo vendido hoy?');
  await dice(/^La caja está cerrada/);
  await preguntar('Muéstrame las ventas de ayer contra hoy');
  await alLado('Ayer contra hoy').waitFor();

  // El menú se cierra antes que el chat, y la conversación sigue ahí al volver.
  await chat.getByRole('button', { name: /^Herramientas/ }).press('Enter');
  const menu = pagina.getByRole('navigation', { name: 'Herramientas del asistente' });
  await menu.waitFor();
  await retratar();
  await sinFallasDeAcceso();
  await pagina.keyboard.press('Escape');
  await menu.waitFor({ state: 'detached' });
  await conCursor(campo);
  await pagina.keyboard.press('Escape');
  await chat.waitFor({ state: 'detached' });
  await pagina.keyboard.press('F1');
  await dice('Rechazaste el cambio: no se tocó nada.');

  // En la caja que lo tiene apagado no se cargó nada de él.
  const suyos = (caja: Programa) =>
    caja.pagina.evaluate(() =>
      performance
        .getEntriesByType('resource')
        .map(({ name }) => name)
        .filter((archivo) => /Asistente-/.test(archivo)),
    );
  expect(await suyos(programa)).not.toEqual([]);
  expect(await suyos(memo.programa)).toEqual([]);
});
