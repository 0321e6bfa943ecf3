import { TOPE_DE_COPIA } from '../../base/topeDeCopia.ts';
import { completarCategorias } from '../../reglas/configuracion/categorias.ts';
import {
  COLECCIONES_RESPALDO,
  type DatosRespaldados,
  partesDeRespaldo,
} from '../../reglas/respaldo/respaldo.ts';
import { inicioDeVentas } from '../documento/colecciones.datos.ts';
import { consulta } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { comprimirPartes } from '../respaldo/comprimir.ts';
import {
  guardarRespaldoComo,
  guardarRespaldoLocal,
  hayPuenteDeRespaldos,
  tocaRespaldo,
} from '../respaldo/copias.ts';

const ESPERA_INICIAL_MS = 45_000;
const ESPERA_TRAS_CORTE_MS = 2000;

export type Respaldos = ReturnType<typeof crearRespaldos>;

/** Copias de la tienda, hechas solas o a mano. */
export function crearRespaldos(nucleo: Nucleo) {
  const { estaComputadora, fuente, leer } = nucleo;

  function datosParaRespaldar(): DatosRespaldados {
    const datos = Object.fromEntries(COLECCIONES_RESPALDO.map((c) => [c, leer(c)])) as DatosRespaldados;
    return { ...datos, categorias: completarCategorias(leer('categorias')) };
  }

  function escribir(datos: DatosRespaldados, ventasDesde: Date | null) {
    const { tiendaId } = fuente;
    const { negocio } = nucleo.config().identidad;
    return comprimirPartes(
      partesDeRespaldo({ tiendaId, negocio, datos, ventasDesde, ahora: estaComputadora.ahora() }),
    );
  }

  /** Con todo el historial cargado la copia puede no caber: entonces lleva las ventas con que abre la tienda. */
  async function escribirLoQueQuepa(): Promise<Uint8Array> {
    const datos = datosParaRespaldar();
    const copia = await escribir(datos, fuente.alcance()?.desde ?? null);
    if (copia.bytes <= TOPE_DE_COPIA) return copia.gzip;
    const inicio = inicioDeVentas(estaComputadora.ahora());
    const ventas = datos.ventas?.filter((v) => v.hora >= inicio || v.fiado > 0);
    return (await escribir({ ...datos, ventas }, inicio)).gzip;
  }

  async function hacerRespaldo(modo?: 'como' | 'automatica') {
    const { tiendaId } = fuente;
    if (!tiendaId) return { ok: false as const, codigo: 'SinTienda' };
    const copia = await escribirLoQueQuepa();
    if (modo === 'como') return guardarRespaldoComo(tiendaId, copia);
    return guardarRespaldoLocal(tiendaId, copia, modo);
  }

  /** Lo que hay ahora, antes de volver a una copia. Sin el programa de escritorio no hay dónde guardarlo. */
  async function guardarAntesDeRestaurar(tiendaId: string): Promise<boolean> {
    if (!hayPuenteDeRespaldos()) return true;
    const { gzip } = await escribir(datosParaRespaldar(), fuente.alcance()?.desde ?? null);
    return (await guardarRespaldoLocal(tiendaId, gzip, 'antes-de-restaurar')).ok;
  }

  /** Un respaldo al abrir, si el último es viejo, y otro después de cada corte, también los de otra caja. */
  function empezar(): () => void {
    const { tiendaId } = fuente;
    if (!tiendaId || !hayPuenteDeRespaldos()) return () => {};
    let dejar = () => {};
    // Mientras la tienda llega, la copia saldría a medias.
    const respaldar = () => {
      if (fuente.faltan().size === 0) void hacerRespaldo('automatica');
      else dejar = estaComputadora.despues(ESPERA_TRAS_CORTE_MS, respaldar);
    };
    const dejarInicial = estaComputadora.despues(ESPERA_INICIAL_MS, () => {
      if (tocaRespaldo(tiendaId, { ahora: estaComputadora.ahora().getTime() })) respaldar();
    });
    let cortes = leer('cortes').length;
    const dejarDeVer = nucleo.suscribir(() => {
      const ahora = leer('cortes').length;
      if (ahora === cortes) return;
      dejar();
      if (ahora > cortes) dejar = estaComputadora.despues(ESPERA_TRAS_CORTE_MS, respaldar);
      cortes = ahora;
    });
    return () => {
      dejarInicial();
      dejar();
      dejarDeVer();
    };
  }

  return {
    datosParaRespaldar,
    guardarAntesDeRestaurar,
    consultas: {
      datosParaRespaldar: consulta(() => COLECCIONES_RESPALDO.map((c) => leer(c)), datosParaRespaldar),
    },
    acciones: { hacerRespaldo },
    empezar,
  };
}
