import { claveDia } from '../../base/fechas.ts';
import type { CifraPrevia } from '../../base/tipos/catalogo.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import {
  armarCifraPrevia,
  cifrasPreviasPorDia,
  contextoCifrasPrevias,
  type TotalesPeriodo,
  totalesDelPeriodo,
} from '../../reglas/caja/cifrasPrevias.ts';
import { estadisticasProducto } from '../../reglas/ventas/estadisticasProducto.ts';
import { entreHoras } from '../../reglas/ventas/porHora.ts';
import { resumirVendido } from '../../reglas/ventas/resumenVendido.ts';
import { consulta, derivar } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Categorias } from './categorias.ts';
import type { Ventas } from './ventas.ts';

interface Dominios {
  categorias: Categorias;
  ventas: Ventas;
}

/** El que se ve, el de antes y los dos que se comparan. */
const PERIODOS_SABIDOS = 4;

/** Lo que se vendió, por periodo y por producto, con lo que se apuntó a mano de antes. */
export function crearEstadisticas(nucleo: Nucleo, { categorias, ventas }: Dominios) {
  const { estaComputadora, cambiar, leer } = nucleo;

  const diasDeVenta = derivar(
    () => [nucleo.resumenes(), leer('cortes'), nucleo.ventas()],
    (resumenes, cortes, ventas) => contextoCifrasPrevias({ resumenes, cortes, ventas }),
  );
  const previas = derivar(() => [leer('cifrasPrevias')], cifrasPreviasPorDia);
  const soloResumenes = derivar(
    () => [nucleo.resumenes()],
    (resumenes) => contextoCifrasPrevias({ resumenes, cortes: [], ventas: [] }),
  );
  /** Solo lo apuntado a mano pregunta qué días ya tenían tickets, y buscarlos es recorrer todas las ventas. */
  const diasPorSumar = () => (previas().size > 0 ? diasDeVenta() : soloResumenes());
  const sumados = derivar(
    () => [diasPorSumar(), previas(), claveDia(estaComputadora.ahora())],
    () => new Map<string, TotalesPeriodo>(),
  );

  /** Una pantalla pregunta lo mismo para cada una de sus gráficas, y un año tarda en sumarse. */
  function agregadoRango(desde: Date, hasta: Date): TotalesPeriodo {
    const sabidos = sumados();
    const clave = `${desde.getTime()} ${hasta.getTime()}`;
    const sabido = sabidos.get(clave);
    if (sabido) return sabido;
    const totales = totalesDelPeriodo(
      { ...diasPorSumar(), previas: previas(), ahora: estaComputadora.ahora() },
      desde,
      hasta,
    );
    // Día por día cuesta poco, y serían cientos.
    if (totales.dias > 1) {
      const [elMasViejo] = sabidos.keys();
      if (sabidos.size === PERIODOS_SABIDOS && elMasViejo) sabidos.delete(elMasViejo);
      sabidos.set(clave, totales);
    }
    return totales;
  }

  function resumenVendido(desde: Date, hasta: Date) {
    const vendidas = ventas.consultas.ventasEnRango(desde, hasta);
    const devoluciones = entreHoras(leer('devoluciones'), desde, hasta);
    return resumirVendido(vendidas, devoluciones, agregadoRango(desde, hasta));
  }

  function apuntarCifraPrevia(datos: { fecha: unknown; vendido: unknown; ganancia: unknown }) {
    const resultado = armarCifraPrevia(datos, { ...diasDeVenta(), ahora: estaComputadora.ahora() });
    if (resultado.error !== undefined) return { error: resultado.error };
    const cifra: CifraPrevia = { ...resultado.cifra, creado: estaComputadora.ahora() };
    cambiar('cifrasPrevias', (lista) => [...lista.filter((c) => c.fecha !== cifra.fecha), cifra]);
    return { ok: true as const };
  }

  // Las listas y no lo que se saca de ellas: preguntar si algo cambió no debe calcularlo.
  const leeDias = () => [nucleo.resumenes(), leer('cortes'), nucleo.ventas(), leer('cifrasPrevias')];
  return {
    valores: {
      cifrasPrevias: () => leer('cifrasPrevias'),
      diasDeVenta,
      /** Ya llegó lo que se vendió y se devolvió cada día. */
      diasSumados() {
        const faltan = nucleo.fuente.faltan();
        return !faltan.has('resumenes') && !faltan.has('devoluciones');
      },
    },
    consultas: {
      agregadoRango: consulta(leeDias, agregadoRango),
      resumenVendido: consulta(() => [...leeDias(), leer('devoluciones')], resumenVendido),
      estadisticasProducto: consulta(
        () => [nucleo.ventas(), nucleo.productos(), leer('categorias'), nucleo.config(), nucleo.discreto()],
        (productoId: IdDe<'producto'>) => {
          const producto = nucleo.producto(productoId);
          if (!producto) return null;
          return estadisticasProducto(producto, {
            ventas: nucleo.ventas(),
            productos: nucleo.productos(),
            categoria: categorias.nombreCategoria(producto.categoria),
            margenObjetivo: nucleo.config().precios.margenObjetivo,
            ahora: estaComputadora.ahora(),
            oculta: nucleo.oculta,
          });
        },
      ),
    },
    acciones: {
      apuntarCifraPrevia,
      quitarCifraPrevia: (fecha: string): void =>
        cambiar('cifrasPrevias', (lista) => lista.filter((c) => c.fecha !== fecha)),
    },
  };
}
