/*
 * Runs a whole cash shift on two tills of one shop by keyboard and scanner: opening, a sale, a
 * withdrawal and a blind count. Both tills count the same shift, but only the back room confirms,
 * so the counter's unfinished count has to be dropped and a second shift starts from what the
 * first left. The cuts saved in the cloud are the final proof, since they hold both the typed
 * count and the expected amount.
 */
import { expect } from 'vitest';
import type { Corte } from '../../src/base/tipos/caja.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { vincular } from '../ayudas/nube.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { contestar, darEnter } from '../ayudas/teclado.ts';
import { LA_ESQUINA } from '../ayudas/tienda.ts';

const REFRESCO = { ...PRODUCTOS_DEMO[0]!, precio: 18.5, costo: 12, stock: 40, codigo: '0500000123457' };
/**
 * The denominations set the order in which `contar` must receive its piece counts: 200, 100, 20,
 * 10 and 0.50. The base float of 300 differs from both floats checked at the end, so it cannot be
 * mistaken for one of them.
 */
const CONFIG = {
  ...LA_ESQUINA,
  caja: { fondoBase: 300, corteCiego: true, denominaciones: [200, 100, 20, 10, 0.5] },
};

const ver = ({ pagina }: Programa, texto: string) => pagina.getByText(texto).first().waitFor();
const apretar = ({ pagina }: Programa, name: string | RegExp) =>
  darEnter(pagina.getByRole('button', { name }));
const irA = ({ pagina }: Programa, seccion: string) =>
  darEnter(pagina.locator(`.rail [data-modulo="${seccion}"]`).last());

async function abrirCaja(programa: Programa, fondo: string): Promise<void> {
  await apretar(programa, 'Abrir caja');
  await programa.pagina.getByLabel('Fondo inicial').waitFor();
  if (fondo) await programa.teclear(fondo);
  else await contestar(programa.pagina);
}

/** Las piezas de cada denominación y lo que se queda; el último Enter aprieta "Cerrar turno". */
async function contar(programa: Programa, ...escrito: string[]): Promise<void> {
  await apretar(programa, 'Hacer corte');
  await programa.teclear(...escrito, '');
  await ver(programa, 'Confirma tu conteo');
}

prueba(
  'un turno se abre, vende y se cierra a ciegas sin soltar el teclado',
  async ({ abrir, abrirTienda }) => {
    const { nube, ruta } = await abrirTienda();
    nube.escribir(`${ruta}/config/actual`, CONFIG);
    nube.escribir(`${ruta}/productos/${REFRESCO.id}`, REFRESCO);
    const encender = async () => {
      const programa = await abrir({ nube, banco: '' });
      await vincular(programa, nube, ruta.split('/')[1]!);
      await irA(programa, 'flujo-caja');
      return programa;
    };
    const [mostrador, trastienda] = await Promise.all([encender(), encender()]);

    await abrirCaja(mostrador, '250.50');
    await ver(mostrador, 'Cuando termines tu turno');
    await irA(mostrador, 'pos');
    await mostrador.pagina.getByPlaceholder(/código/).waitFor();
    await mostrador.escanear(REFRESCO.codigo);
    await mostrador.escanear(REFRESCO.codigo);
    await mostrador.escanear(REFRESCO.codigo);
    await apretar(mostrador, /^Cobrar/);
    await mostrador.pagina.getByLabel('Monto recibido').waitFor();
    await mostrador.teclear('100');
    await ver(mostrador, 'Tu venta está vacía');

    await mostrador.pagina.keyboard.press('F8');
    await apretar(mostrador, /^Retiro del dueño/);
    await mostrador.pagina.getByLabel('Cuánto').waitFor();
    await mostrador.teclear('50', '', '');
    await ver(mostrador, 'Salida de $50.00 registrada');

    // Debería haber 250.50 + 55.50 − 50, y quien cuenta no lo ve en ningún lado.
    await mostrador.pagina.keyboard.press('F7');
    // Aquí la tecla no abre ninguna ventana: la cifra que le sigue no cambia de sección.
    await mostrador.pagina.keyboard.type('41', { delay: 60 });
    // 1×200 + 0×100 + 2×20 + 1×10 + 12×0.50 = 256, and the last value, 100, is the cash left in
    // the drawer. This count stays unconfirmed while the other till makes its own.
    await contar(mostrador, '1', '0', '2', '1', '12', '100');
    expect(await mostrador.pagina.locator('body').innerText()).toContain('Estás declarando $256.00');
    // Eleven half-peso coins instead of twelve give 255.50 against the expected 256, hence the
    // −0.50 in the saved cut. Leaving 100 in the drawer makes 155.50 withdrawn.
    await contar(trastienda, '1', '0', '2', '1', '11', '100');
    await contestar(trastienda.pagina);
    await ver(trastienda, 'Turno cerrado');

    // El turno ya no existe: lo que se iba contando de él no pasa al siguiente.
    await ver(mostrador, 'La caja está cerrada');
    // With no amount typed, the new shift opens with the 100 left by the previous cut and not with
    // the base 300, as the saved `fondo` shows.
    await abrirCaja(mostrador, '');
    await contar(mostrador, '', '1', '', '', '', '0');
    await contestar(mostrador.pagina);
    await ver(mostrador, 'declaraste $100.00');

    // Sorting by float fixes the order of the two cuts whatever order the cloud returns them in:
    // 100 first, then 250.50.
    const cortes = () => nube.leerTodos<Corte>(`${ruta}/cortes`).sort((a, b) => a.fondo - b.fondo);
    await expect.poll(cortes).toMatchObject([
      { fondo: 100, esperado: 100, contado: 100, diferencia: 0, queda: 0, retirado: 100, tickets: 0 },
      {
        fondo: 250.5,
        vendido: 55.5,
        tickets: 1,
        salidas: 50,
        esperado: 256,
        contado: 255.5,
        diferencia: -0.5,
        queda: 100,
        retirado: 155.5,
        ciego: true,
        bloqueado: true,
      },
    ]);
  },
);
