import type { Nube } from '../../plataforma/nube/index.ts';
import { DIA_MS } from '../../src/base/fechas.ts';
import type { Producto } from '../../src/base/tipos/catalogo.ts';
import type { Cliente, MovimientoCliente } from '../../src/base/tipos/clientes.ts';
import type { Venta } from '../../src/base/tipos/ventas.ts';
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { generarHistoriaDemo } from '../../src/reglas/demo/historia.ts';
import { construirResumenes } from '../../src/reglas/ventas/resumen.ts';

export interface Tamano {
  nombre: string;
  productos: number;
  ventas: number;
  clientes: number;
}

const DIAS_DE_HISTORIA = 3 * 365;
const MOVIMIENTOS_POR_CLIENTE = 40;

/** Una tienda tan llena como se pida: la de demostración, repetida con otros nombres y otros días. */
export function sembrarTienda(nube: Nube, tamano: Tamano, ahora = Date.now()): string {
  const { tiendaId } = nube.crearTienda({ nombre: tamano.nombre, iniciada: true });
  const historia = generarHistoriaDemo({ productos: PRODUCTOS_DEMO, encargado: 'Lupita', ahora });
  const tomar = <T>(lista: readonly T[], i: number): T => lista[i % lista.length]!;

  const producto = (i: number): Producto => ({
    ...tomar(PRODUCTOS_DEMO, i),
    id: `p${i}`,
    nombre: `${tomar(PRODUCTOS_DEMO, i).nombre} ${i}`,
    codigo: String(7_500_000_000_000 + i),
  });
  const venta = (i: number): Venta => {
    const modelo = tomar(historia.ventas, i);
    const lineas = modelo.lineas.map((linea, j) => ({
      ...linea,
      productoId: `p${(i + j) % tamano.productos}`,
    }));
    const hora = new Date(ahora - (i / tamano.ventas) * DIAS_DE_HISTORIA * DIA_MS);
    // Los fiados los llevan los clientes de abajo, no las ventas; y del turno de hoy no es ninguna.
    const nada = { clienteId: null, fiado: 0, fiadoOriginal: 0, sesion: null };
    return { ...modelo, id: `v${i}`, hora, lineas, ...nada };
  };
  const cliente = (i: number): Cliente => {
    const modelo = tomar(historia.clientes, i);
    return {
      ...modelo,
      id: `c${i}`,
      nombre: `${modelo.nombre} ${i}`,
      deuda: 0,
      movimientos: cuenta(i, ahora),
    };
  };

  const ruta = `tiendas/${tiendaId}`;
  // Con nombre y correo la ventana abre directo en la tienda.
  const identidad = { ...CONFIG_INICIAL.identidad, encargado: 'Lupita', correo: 'lupita@tienda.mx' };
  nube.escribir(`${ruta}/config/actual`, { ...CONFIG_INICIAL, identidad });
  // De lo más nuevo a lo más viejo, con los mismos números que les da la página.
  const conOrden =
    <T extends { id: string }>(hacer: (i: number) => T) =>
    (i: number) => ({
      ...hacer(i),
      __orden: i - ahora,
    });
  const ventas = Array.from({ length: tamano.ventas }, (_, i) => venta(i));
  nube.sembrar(`${ruta}/productos`, tamano.productos, conOrden(producto));
  nube.sembrar(`${ruta}/clientes`, tamano.clientes, conOrden(cliente));
  nube.sembrar(
    `${ruta}/ventas`,
    ventas.length,
    conOrden((i) => ventas[i]!),
  );
  for (const [dia, resumen] of Object.entries(construirResumenes(ventas))) {
    nube.escribir(`${ruta}/resumenes/${dia}`, resumen);
  }
  return tiendaId;
}

/** Fía y abona lo mismo una y otra vez, del movimiento más nuevo al más viejo. */
function cuenta(cliente: number, ahora: number): MovimientoCliente[] {
  return Array.from({ length: MOVIMIENTOS_POR_CLIENTE }, (_, i) => {
    const comun = {
      id: `m${cliente}-${i}`,
      fecha: new Date(ahora - i * 7 * DIA_MS),
      monto: 50,
      lineas: null,
    };
    return i % 2 === 0
      ? { ...comun, tipo: 'abono', saldo: 0, detalle: 'Abono', metodo: 'efectivo' }
      : { ...comun, tipo: 'cargo', saldo: 50, detalle: 'Compra', ventaId: `vieja${cliente}-${i}` };
  });
}
