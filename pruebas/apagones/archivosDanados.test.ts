import { cpSync, lstatSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect } from 'vitest';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { carpetaPasajera } from '../ayudas/carpeta.ts';
import type { Programa } from '../ayudas/programa.ts';
import { type Ayudas, prueba } from '../ayudas/prueba.ts';
import { conSusDatos } from '../ayudas/teclado.ts';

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
  'con lo último a medias': (archivo) =>
    cambiar(archivo, (datos) => datos.fill(0, Math.max(0, datos.length - 60))),
  cortado: (archivo) => cambiar(archivo, (datos) => datos.subarray(0, datos.length >> 1)),
  vacío: (archivo) => cambiar(archivo, () => Buffer.alloc(0)),
  borrado: (archivo) => rmSync(archivo),
};

const cambiar = (archivo: string, como: (datos: Buffer) => Buffer) =>
  writeFileSync(archivo, como(readFileSync(archivo)));

// Con las demás pruebas van seis. Para dañar de cada manera cada archivo de la carpeta: ARCHIVOS=. antes de la orden.
const { ARCHIVOS } = process.env;
const MUESTRA: [archivos: RegExp, como: string, sinInternet?: RegExp][] = [
  [/Default.IndexedDB.*log$/, 'con un dato cambiado'],
  [/Default.IndexedDB.*log$/, 'cortado'],
  [/Default.IndexedDB.*CURRENT$/, 'con un dato cambiado'],
  // La venta que no había salido está antes: no falta nada.
  [/IndexedDB.*log$|Default.IndexedDB.*MANIFEST/, 'con lo último a medias', /^abierta con 4/],
  [/Local Storage.*log$/, 'borrado'],
  // Los de las tres bases a la vez.
  [/(IndexedDB|WebStorage|Local Storage).*log$/, 'vacío'],
];
const A_LA_VEZ = 6;

const SIN_INTERNET = /^(abierta con [34]|error: En esta computadora no está la copia)/;
const CON_INTERNET = /^abierta con (4|3.* puede faltar)/;

prueba(
  'con un archivo dañado la tienda sigue ahí, con todo lo que tenía la nube, y se dice lo que pueda faltar',
  { timeout: ARCHIVOS ? 12 * 3_600_000 : 600_000, retry: ARCHIVOS ? 0 : 1 },
  async ({ abrir, abrirTienda }) => {
    const { nube, datos } = await tiendaConVentas({ abrir, abrirTienda });
    // Lo que no había salido es de todas las copias: si una lo mandara, las demás lo verían llegar.
    nube.estorbar(() => ({ rechazar: 'UNAVAILABLE' }));
    const casos = queDanar(datos);
    const mal: string[] = [];
    while (casos.length > 0) {
      await nube.servicio.cerrar();
      const cajas = await Promise.all(
        casos.splice(0, A_LA_VEZ).map(async ([archivos, como, seEspera = SIN_INTERNET]) => {
          const copia = mkdtempSync(join(tmpdir(), 'tarvi-dano-'));
          cpSync(datos, copia, { recursive: true });
          for (const archivo of archivos) DANOS[como]!(join(copia, archivo));
          const caja = await abrir({ datos: copia, nube, banco: '' });
          return {
            caja,
            copia,
            seEspera,
            que: `${archivos.join(' y ')} ${como}`,
            sinInternet: await comoAbre(caja, seEspera),
          };
        }),
      );
      await nube.servicio.abrir();
      await Promise.all(
        cajas.map(async ({ caja, copia, seEspera, que, sinInternet }) => {
          if (!sinInternet.startsWith('abierta')) await caja.pagina.reload();
          const conInternet = await comoAbre(caja, CON_INTERNET);
          await caja.cerrar();
          rmSync(copia, { recursive: true, force: true, maxRetries: 10 });
          const renglon = `${que}: ${sinInternet}; con internet, ${conInternet}`;
          if (ARCHIVOS) console.log(renglon);
          if (!seEspera.test(sinInternet) || !CON_INTERNET.test(conInternet)) mal.push(renglon);
        }),
      );
    }
    expect(mal).toEqual([]);
  },
);

prueba(
  'si se borran juntas las carpetas donde el navegador guarda, pide la llave y dice lo que pueda faltar',
  async ({ abrir, abrirTienda }) => {
    const { nube, datos, llave } = await tiendaConVentas({ abrir, abrirTienda });
    for (const carpeta of ['IndexedDB', 'Local Storage'])
      rmSync(join(datos, 'Default', carpeta), { recursive: true });
    const caja = await abrir({ datos, nube, banco: '' });
    expect(await comoAbre(caja, /^portada/)).toMatch(
      /^portada: .*Esta computadora ya no puede demostrar que es de tu tienda/,
    );
    await nube.servicio.abrir();
    await caja.teclear(llave);
    expect(await comoAbre(caja, CON_INTERNET)).toMatch(CON_INTERNET);
  },
);

function queDanar(datos: string): [archivos: string[], como: string, sinInternet?: RegExp][] {
  const archivos = readdirSync(datos, { recursive: true, encoding: 'utf8' }).filter((archivo) =>
    esArchivo(join(datos, archivo)),
  );
  if (!ARCHIVOS)
    return MUESTRA.map(([cuales, ...como]) => [archivos.filter((archivo) => cuales.test(archivo)), ...como]);
  return archivos
    .filter((archivo) => new RegExp(ARCHIVOS).test(archivo))
    .flatMap((archivo) => Object.keys(DANOS).map((como): [string[], string] => [[archivo], como]));
}

const esArchivo = (ruta: string): boolean => {
  const estado = lstatSync(ruta);
  return estado.isFile() && estado.size > 0;
};

/** Los datos de una caja con tres ventas en la nube y otra que no había salido cuando se fue la luz. */
async function tiendaConVentas({ abrir, abrirTienda }: Pick<Ayudas, 'abrir' | 'abrirTienda'>) {
  const { nube, ruta, llave, abrirCaja } = await abrirTienda();
  nube.escribir(`${ruta}/caja/actual`, { abierta: true, fondo: 0, empleado: null, desde: new Date() });
  nube.escribir(`${ruta}/productos/agua`, { ...PRODUCTOS_DEMO[0]!, id: 'agua', stock: 10 });
  const datos = carpetaPasajera();
  const ayer = await abrirCaja({ banco: '', datos });
  await conSusDatos(ayer);
  for (let i = 0; i < 3; i++) await ayer.pagina.evaluate(cobrarAgua);
  await expect.poll(() => nube.leerTodos(`${ruta}/ventas`)).toHaveLength(3);
  await ayer.pagina.evaluate(() => tiendaDelBanco()!.hacerRespaldo());
  // La última todavía va de regreso a la copia de aquí.
  await ayer.pagina.waitForTimeout(5000);
  await ayer.cerrar();
  await nube.servicio.cerrar();
  const hoy = await abrir({ banco: '', datos, nube });
  await conSusDatos(hoy);
  await hoy.pagina.evaluate(cobrarAgua);
  // Lo que el navegador tarda en escribir lo que no es urgente.
  await hoy.pagina.waitForTimeout(10_000);
  await hoy.cortarLaLuz();
  // El número de un proceso que ya murió puede ser el de otro.
  rmSync(join(datos, 'instancia'), { recursive: true });
  return { nube, datos, llave };
}

function cobrarAgua(): void {
  const tienda = () => tiendaDelBanco()!;
  tienda().agregar(tienda().getProducto('agua')!, 1);
  tienda().cobrar({ pagos: [{ metodo: 'efectivo', monto: tienda().totales.subtotal }] });
  tienda().ticketCobrado();
}

/** Lo que ve quien abre la ventana, hasta que sea lo que se espera. La de demostración no se puede ver ni un momento. */
async function comoAbre({ pagina }: Programa, loQueSeEspera: RegExp): Promise<string> {
  const limite = Date.now() + 90_000;
  let ve = '';
  while (Date.now() < limite && !loQueSeEspera.test(ve) && ve !== 'la de demostración') {
    await pagina.waitForTimeout(200);
    ve = await pagina.evaluate(loQueSeVe).catch(() => ''); // mientras carga
  }
  return ve;
}

function loQueSeVe(): string {
  const dice = (que: string) => document.querySelector(que)?.textContent ?? '';
  const tienda = tiendaDelBanco();
  if (dice('.espera [role=alert]')) return `error: ${dice('.espera [role=alert]')}`;
  if (!tienda || tienda.llegando || 'arranque' in document.documentElement.dataset) return '';
  if (tienda.tiendaId) return `abierta con ${tienda.ventas.length} ventas ${dice('.franja[role=alert]')}`;
  return dice('.portada') ? `portada: ${dice('.portada')}` : 'la de demostración';
}
