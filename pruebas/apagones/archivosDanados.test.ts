import { cpSync, lstatSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect } from 'vitest';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';
import { type Ayudas, prueba } from '../ayudas/prueba.ts';

declare const tiendaDelBanco: () => ValorTienda | null;

/** Lo que un apagón, un disco viejo o alguien que borra carpetas le hacen a un archivo. */
const DANOS: Record<string, (archivo: string) => void> = {
  'con un dato cambiado': (archivo) =>
    cambiar(archivo, (datos) => {
      const enMedio = datos.length >> 1;
      datos.writeUInt8(datos.readUInt8(enMedio) ^ 0x10, enMedio);
      return datos;
    }),
  'con el final en ceros': (archivo) =>
    cambiar(archivo, (datos) => datos.fill(0, Math.max(0, datos.length - 4096))),
  cortado: (archivo) => cambiar(archivo, (datos) => datos.subarray(0, datos.length >> 1)),
  vacío: (archivo) => cambiar(archivo, () => Buffer.alloc(0)),
  borrado: (archivo) => rmSync(archivo),
};

const cambiar = (archivo: string, como: (datos: Buffer) => Buffer) =>
  writeFileSync(archivo, como(readFileSync(archivo)));

// Con las demás pruebas van los archivos donde la página está escribiendo. ARCHIVOS=. son todos los de la carpeta.
const CUALES = new RegExp(process.env.ARCHIVOS ?? '(IndexedDB|Local Storage).*log$');

prueba(
  'con un archivo dañado la tienda sigue ahí, con todo lo que tenía la nube, y se dice lo que pueda faltar',
  { timeout: 12 * 3_600_000, retry: 0 },
  async ({ abrir, abrirTienda }) => {
    const { nube, datos } = await tiendaConVentas({ abrir, abrirTienda });
    const archivos = readdirSync(datos, { recursive: true, encoding: 'utf8' }).filter(
      (archivo) => CUALES.test(archivo) && esArchivo(join(datos, archivo)),
    );
    const mal: string[] = [];
    for (const archivo of archivos) {
      for (const [como, danar] of Object.entries(DANOS)) {
        const copia = mkdtempSync(join(tmpdir(), 'tarvi-dano-'));
        cpSync(datos, copia, { recursive: true });
        danar(join(copia, archivo));
        await nube.servicio.cerrar();
        const caja = await abrir({ datos: copia, nube, banco: '' });
        const sinInternet = await comoAbrio(caja);
        await nube.servicio.abrir();
        if (!sinInternet.startsWith('abierta')) await caja.pagina.reload();
        const conInternet = await comoAbrio(caja);
        await caja.cerrar();
        rmSync(copia, { recursive: true, force: true, maxRetries: 10 });
        const renglon = `${archivo} ${como}: ${sinInternet}; con internet, ${conInternet}`;
        console.log(renglon);
        const bien = /^(abierta|error: En esta computadora no está la copia)/.test(sinInternet);
        if (!bien || !/^abierta con (4|3.* puede faltar)/.test(conInternet)) mal.push(renglon);
      }
    }
    expect(archivos).not.toEqual([]);
    expect(mal).toEqual([]);
    rmSync(datos, { recursive: true, force: true, maxRetries: 10 });
  },
);

const esArchivo = (ruta: string): boolean => {
  const estado = lstatSync(ruta);
  return estado.isFile() && estado.size > 0;
};

/** Los datos de una caja con tres ventas en la nube y otra que no había salido cuando se fue la luz. */
async function tiendaConVentas({ abrir, abrirTienda }: Pick<Ayudas, 'abrir' | 'abrirTienda'>) {
  const { nube, ruta, abrirCaja } = await abrirTienda();
  nube.escribir(`${ruta}/caja/actual`, { abierta: true, fondo: 0, empleado: null, desde: new Date() });
  nube.escribir(`${ruta}/productos/agua`, { ...PRODUCTOS_DEMO[0]!, id: 'agua', stock: 10 });
  const datos = mkdtempSync(join(tmpdir(), 'tarvi-danos-'));
  const verAgua = ({ pagina }: Programa) =>
    pagina.waitForFunction(() => tiendaDelBanco()?.getProducto('agua') !== undefined);
  const ayer = await abrirCaja({ banco: '', datos });
  await verAgua(ayer);
  for (let i = 0; i < 3; i++) await ayer.pagina.evaluate(cobrarAgua);
  await expect.poll(() => nube.leerTodos(`${ruta}/ventas`)).toHaveLength(3);
  await ayer.cerrar();
  await nube.servicio.cerrar();
  const hoy = await abrir({ banco: '', datos, nube });
  await verAgua(hoy);
  await hoy.pagina.evaluate(cobrarAgua);
  // Lo que el navegador tarda en escribir lo que no es urgente.
  await hoy.pagina.waitForTimeout(10_000);
  await hoy.cortarLaLuz();
  // El número de un proceso que ya murió puede ser el de otro.
  rmSync(join(datos, 'instancia'), { recursive: true });
  return { nube, datos };
}

function cobrarAgua(): void {
  const tienda = () => tiendaDelBanco()!;
  tienda().agregar(tienda().getProducto('agua')!, 1);
  tienda().cobrar({ pagos: [{ metodo: 'efectivo', monto: tienda().totales.subtotal }] });
  tienda().ticketCobrado();
}

/** Lo que ve quien abre la ventana, cuando deja de cambiar. */
async function comoAbrio({ pagina }: Programa): Promise<string> {
  const mirar = () =>
    pagina.evaluate(() => {
      const dice = (que: string) => document.querySelector(que)?.textContent ?? '';
      const tienda = tiendaDelBanco();
      if (dice('.espera [role=alert]')) return `error: ${dice('.espera [role=alert]')}`;
      if (!tienda || tienda.llegando) return '';
      if (tienda.tiendaId) return `abierta con ${tienda.ventas.length} ventas ${dice('.franja[role=alert]')}`;
      return dice('.portada') ? `portada: ${dice('.portada')}` : 'la de demostración';
    });
  const limite = Date.now() + 60_000;
  for (let antes = '', veces = 0; Date.now() < limite; await pagina.waitForTimeout(300)) {
    const ahora = await mirar().catch(() => '');
    veces = ahora === antes ? veces + 1 : 0;
    antes = ahora;
    if (ahora && veces === 4) return ahora;
  }
  return 'no abrió';
}
