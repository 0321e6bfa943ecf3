/*
 * Tests the counter with a simulated receipt printer, cash drawer and scale, from the screen down
 * to the bytes the printer receives. The first two tests put the device settings in localStorage,
 * reload, and then sell or weigh while the device fails and comes back. The last one starts
 * without settings and lets the configuration screen find the devices and ask how each trial went.
 */
import { expect } from 'vitest';
import { crearBasculaSimulada, servirEnRed } from '../../host/aparatos-simulados/index.ts';
import type { AjustesAparatos } from '../../src/state/aparatos/index.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { darEnter } from '../ayudas/teclado.ts';
import { encenderTicketera } from './ticketera.ts';

const REFRESCO = '7501055310241';

/**
 * Lets a test give just the devices and settings it needs.
 */
type Puestos = { [Aparato in keyof AjustesAparatos]?: Partial<AjustesAparatos[Aparato]> };

/** El mostrador de una computadora que ya tenía esos aparatos. */
async function atenderCon({ pagina }: Programa, aparatos: Puestos): Promise<void> {
  // The settings are saved before the reload so that the page starts up with them, like a computer
  // configured earlier.
  await pagina.evaluate(
    (ajustes) => localStorage.setItem('tarvi.aparatos.v1', JSON.stringify(ajustes)),
    aparatos,
  );
  await pagina.reload();
  await pagina.locator('.rail [data-modulo="pos"]').last().press('Enter');
  await pagina.getByPlaceholder(/código/).waitFor();
}

async function cobrar(programa: Programa): Promise<void> {
  const { pagina } = programa;
  await programa.escanear(REFRESCO);
  await pagina.getByRole('button', { name: /^Cobrar/ }).click();
  // The amount is typed on the keyboard, not into a chosen field, so the field has to be on screen
  // first.
  await pagina.getByLabel('Monto recibido').waitFor();
  // Más rápido que esto sería un lector, y al cobrar sus códigos se descartan.
  await pagina.keyboard.type('50', { delay: 80 });
  await pagina.keyboard.press('Enter');
  // An empty cart means the sale went through, whether or not the ticket printed, so this also
  // serves the printer failures.
  await pagina.getByText('Tu venta está vacía').waitFor();
}

/**
 * Takes the first match because a text can appear in several places, and Playwright refuses to
 * wait on an ambiguous locator.
 */
const dice = ({ pagina }: Programa, texto: string | RegExp) => pagina.getByText(texto).first().waitFor();

prueba(
  'cobrar abre el cajón e imprime; si la ticketera falla, la venta queda y se dice',
  async ({ abrir }) => {
    const programa = await abrir({ banco: 'abierta' });
    const ticketera = await encenderTicketera({ columnas: 42 });
    const { host, puerto } = ticketera.conexion;
    await atenderCon(programa, {
      ticketera: { activa: true, conexion: 'red', host, puerto, papel: '80b', alCobrar: true },
      cajon: { activo: true },
    });

    await cobrar(programa);
    // cobrar waits for the empty cart and not for the printer, so the roll is polled.
    await expect.poll(async () => (await ticketera.rollo()).length).toBe(1);
    expect(await ticketera.rollo()).toMatchObject([{ pulsos: [0], cortes: 1 }]);
    const bytes = ticketera.bytes().toString('latin1');
    // ESC p 0 is the ESC/POS drawer pulse, and it has to come before the product's name so that
    // the drawer does not wait for the paper. latin1 gives one character per byte, so the
    // positions are byte offsets. A missing pulse would give -1 and pass here, but the pulsos
    // check already rules that out.
    expect(bytes.indexOf('\x1bp\0')).toBeLessThan(bytes.indexOf('Coca-Cola'));
    expect(await ticketera.texto()).toContain(`¡Gracias por su compra!`);

    ticketera.estado.sinPapel = true;
    await cobrar(programa);
    await dice(programa, /no se imprimió y el cajón no abrió. La ticketera no tiene papel/);
    ticketera.estado.sinPapel = false;
    // Poner papel tarda más que el aviso, y mientras se ve ese no sale otro.
    await programa.pagina.getByText(/no se imprimió/).waitFor({ state: 'detached' });
    await programa.pagina.getByRole('button', { name: 'Imprimir ticket' }).click();
    await dice(programa, 'Ticket impreso');
    // The ticket of this sale never came out, so printing it now is the first time and not a copy.
    expect(await ticketera.texto()).not.toContain('COPIA');

    await ticketera.apagar();
    await cobrar(programa);
    await dice(programa, /no se imprimió y el cajón no abrió. Hay un equipo en esa dirección/);
  },
);

prueba('el peso entra solo, y una báscula que se desconecta sigue al volver', async ({ abrir }) => {
  const programa = await abrir({ banco: 'abierta' });
  const { pagina } = programa;
  const kilos = () => pagina.getByLabel('Kilos').inputValue();
  const deCaja = { modo: 'peticion', formato: 'casEcr' } as const;
  const bascula = await servirEnRed(crearBasculaSimulada({ ...deCaja, kg: 0.385 }));
  const { puerto } = bascula;
  await atenderCon(programa, {
    bascula: { activa: true, conexion: 'red', host: '127.0.0.1', puerto, peticion: 'CAS' },
  });

  await pagina.getByPlaceholder(/código/).fill('queso oaxaca');
  await pagina.locator('.prow', { hasText: 'Queso Oaxaca' }).click();
  await expect.poll(kilos, { timeout: 10_000 }).toBe('0.385');
  await bascula.cerrar();
  // The message depends on whether the app was reading when the scale went away or tried to
  // connect afterwards.
  await dice(programa, /Hay un equipo en esa dirección, pero no aceptó|La conexión se cortó/);
  // Uses the same port because the saved settings still point to it. The weight changes from 0.385
  // to 1.25, so seeing it proves a new reading and not the old one left on screen.
  const deVuelta = await servirEnRed(crearBasculaSimulada({ ...deCaja, kg: 1.25 }), puerto);
  await expect.poll(kilos, { timeout: 15_000 }).toBe('1.25');
  await deVuelta.cerrar();
});

prueba(
  'un botón conecta la ticketera y la báscula, y las pruebas preguntan cómo salió',
  async ({ abrir }) => {
    const programa = await abrir({ banco: 'abierta' });
    // Without exact, Playwright would also accept buttons whose name merely contains the text.
    const apretar = (name: string) => darEnter(programa.pagina.getByRole('button', { name, exact: true }));
    await programa.pagina.locator('.rail [data-modulo="configuracion"]').last().press('Enter');
    await darEnter(programa.pagina.getByRole('button', { name: /^Aparatos/ }));
    await apretar('Conectar mis aparatos');
    await dice(programa, 'Encontré Ticketera simulada (Windows), instalada en Windows. Ya quedó puesta.');
    await dice(programa, 'La encontré en COM91: Manda el peso sola. Ya quedó puesta.');

    await apretar('Imprimir prueba');
    await apretar('Salieron símbolos raros');
    await dice(programa, 'Imprimí otra hoja con otra tabla de letras.');
    await apretar('Sí, salió bien');
    await apretar('Sí, tengo');
    await apretar('Abrir el cajón');
    // One press for each of the three drawer signals; the final message comes after the third has
    // failed.
    for (let senal = 0; senal < 3; senal++) await apretar('No se abrió');
    await dice(programa, /El cajón no abrió con ninguna de las tres señales/);
    await apretar('Leer el peso');
    await dice(programa, 'Marca 0.385 kg.');
  },
);
