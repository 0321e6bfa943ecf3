import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';

/** Empezadas en Abastecimiento, vuelven en Inventario, que es quien las abre cuando se le piden. */
const EMPEZADAS = [
  { pestana: 'Lo que me pidieron', boton: 'Dar de alta', campo: 'Nombre del producto', texto: 'Veladoras' },
  { pestana: 'Por surtir', boton: 'Registrar entrada', campo: '¿Cuánto costó todo?', texto: '300' },
];

for (const { pestana, boton, campo, texto } of EMPEZADAS) {
  prueba(`lo tecleado en «${boton}» vuelve después de una caída`, async ({ abrir }) => {
    const caja = await abrir({ banco: 'abierta' });
    await caja.pagina.keyboard.press('4');
    // Con tres peticiones ya se puede dar de alta.
    await caja.pagina.getByRole('tab', { name: 'Lo que me pidieron' }).click();
    await caja.pagina.getByLabel('Producto que buscó el cliente').waitFor();
    await caja.teclear('Velas', 'Velas', 'Velas');
    await caja.pagina.getByRole('tab', { name: pestana }).click();
    await caja.pagina.getByRole('button', { name: boton }).first().click();
    await caja.pagina.getByLabel(campo).fill(texto);
    // La copia se escribe un momento después de la última tecla.
    await caja.pagina.waitForTimeout(600);
    await caja.tumbarPagina();
    await expect.poll(() => caja.pagina.getByLabel(campo).inputValue()).toBe(texto);
  });
}
