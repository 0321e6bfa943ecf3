import type { DatosTienda } from '../../base/tipos/tienda.ts';
import { completarCategorias } from '../../reglas/configuracion/categorias.ts';
import {
  mensajeDeRespaldo,
  PALABRA_RESTAURAR,
  queImpideRestaurar,
} from '../../reglas/respaldo/mensajes.datos.ts';
import {
  COLECCIONES_RESPALDO,
  type DatosRespaldados,
  fundirVentasRespaldo,
  partesDeRespaldo,
  type Respaldo,
  validarRespaldo,
} from '../../reglas/respaldo/respaldo.ts';
import { comprimirPartes } from '../respaldo/comprimir.ts';
import {
  guardarRespaldoComo,
  guardarRespaldoLocal,
  hayPuenteDeRespaldos,
  tocaRespaldo,
} from '../respaldo/copias.ts';
import { consulta } from '../tienda/derivar.ts';
import type { Nucleo } from '../tienda/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Tickets } from './tickets.ts';

/** Lo que el escritorio acepta guardar; una copia mayor se escribe sin las ventas más viejas. */
const TOPE_BYTES = 150 * 1024 * 1024;
const ESPERA_INICIAL_MS = 45_000;
const ESPERA_TRAS_CORTE_MS = 2000;
const PACIENCIA_HISTORIAL_MS = 60_000;

const cuando = new Intl.DateTimeFormat('es-MX', {
  day: 'numeric',
  month: 'long',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
});

type Restauracion = { ok: true; creado: Date } | { ok: false; mensaje: string };

/** Copias de la tienda: hacerlas solas o a mano, y volver a una. */
export function crearRespaldos(
  nucleo: Nucleo,
  { bitacora, tickets }: { bitacora: Bitacora; tickets: Tickets },
) {
  const { medio, fuente, leer } = nucleo;
  const inicioDeVentas = fuente.ventana()?.desde ?? null;

  function datosParaRespaldar(): DatosRespaldados {
    const datos = Object.fromEntries(COLECCIONES_RESPALDO.map((c) => [c, leer(c)])) as DatosRespaldados;
    return { ...datos, categorias: completarCategorias(leer('categorias')) };
  }

  function escribir(datos: DatosRespaldados, ventasDesde: Date | null) {
    const { tiendaId } = fuente;
    const { negocio } = nucleo.config().identidad;
    return comprimirPartes(partesDeRespaldo({ tiendaId, negocio, datos, ventasDesde, ahora: medio.ahora() }));
  }

  /** Con todo el historial cargado la copia puede no caber: entonces lleva las ventas con que abre la tienda. */
  async function escribirLoQueQuepa(): Promise<Uint8Array> {
    const datos = datosParaRespaldar();
    const copia = await escribir(datos, fuente.ventana()?.desde ?? null);
    if (!inicioDeVentas || copia.bytes <= TOPE_BYTES) return copia.gzip;
    const ventas = datos.ventas?.filter((v) => v.hora >= inicioDeVentas || v.fiado > 0);
    return (await escribir({ ...datos, ventas }, inicioDeVentas)).gzip;
  }

  async function hacerRespaldo(modo?: 'como') {
    const { tiendaId } = fuente;
    if (!tiendaId) return { ok: false as const, codigo: 'SinTienda' };
    const copia = await escribirLoQueQuepa();
    return modo === 'como' ? guardarRespaldoComo(tiendaId, copia) : guardarRespaldoLocal(tiendaId, copia);
  }

  const queLoImpide = () => queImpideRestaurar(leer('caja').abierta, tickets.hayAlgoAbierto());

  async function restaurarRespaldo(
    contenido: string,
    { confirmacion }: { confirmacion: string },
  ): Promise<Restauracion> {
    const no = (mensaje: string): Restauracion => ({ ok: false, mensaje });
    const { tiendaId } = fuente;
    if (!nucleo.esDueno()) return no('Solo el dueño puede restaurar una copia.');
    if (!tiendaId) return no('En la tienda de demostración no hay nada que restaurar.');
    if (confirmacion !== PALABRA_RESTAURAR) return no(`Escribe ${PALABRA_RESTAURAR} para confirmar.`);
    const antes = queLoImpide();
    if (antes) return no(antes);
    if (!medio.enLinea()) {
      return no('Conéctate a internet para restaurar: la copia tiene que quedar también en la nube.');
    }
    const copia = validarRespaldo(contenido, { tiendaId });
    if (!copia.ok) return no(mensajeDeRespaldo(copia.codigo));
    if (!(await alcanzar(copia.respaldo))) {
      return no(
        'No se pudo traer el historial de ventas para compararlo con la copia. Revisa tu internet y vuelve a intentarlo: no se restauró nada.',
      );
    }
    if (hayPuenteDeRespaldos()) {
      const { gzip } = await escribir(datosParaRespaldar(), fuente.ventana()?.desde ?? null);
      const salvada = await guardarRespaldoLocal(tiendaId, gzip, 'antes-de-restaurar');
      if (!salvada.ok) {
        return no(
          'No se pudo guardar la copia de seguridad de lo que hay ahora, así que no se restauró nada.',
        );
      }
    }
    // Mientras se esperaba pudo abrirse la caja o empezar una venta, aquí o en otra computadora.
    const despues = queLoImpide();
    if (despues) return no(despues);

    reemplazarTodo(fundirVentasRespaldo(copia.respaldo, datosParaRespaldar()));
    const { creado } = copia.respaldo;
    bitacora.acciones.registrarMovimiento({
      tipo: 'restauracion',
      nombre: 'Copia restaurada',
      detalle: `se restauró la copia del ${cuando.format(creado)}`,
    });
    nucleo.toast('Copia restaurada. Tu tienda quedó como estaba en esa copia.');
    return { ok: true, creado };
  }

  /** Trae las ventas desde donde empieza la copia. Falso si no llegaron todas. */
  async function alcanzar({ ventasDesde }: Respaldo): Promise<boolean> {
    const falta = () => {
      const ventana = fuente.ventana();
      return !!ventasDesde && !!ventana && ventasDesde < ventana.desde;
    };
    if (!ventasDesde || !falta()) return true;
    await Promise.race([
      fuente.ampliar(ventasDesde).catch(() => {}),
      new Promise<void>((seguir) => medio.despues(PACIENCIA_HISTORIAL_MS, seguir)),
    ]);
    return !falta();
  }

  /** El único lugar donde una colección se cambia entera sin mirar lo que había. */
  function reemplazarTodo(datos: DatosRespaldados): void {
    for (const coleccion of COLECCIONES_RESPALDO) {
      const valor = datos[coleccion];
      if (valor) nucleo.cambiar(coleccion, () => valor as DatosTienda[typeof coleccion]);
    }
  }

  /** Un respaldo al abrir, si el último es viejo, y otro después de cada corte, también los de otra caja. */
  function empezar(): () => void {
    const { tiendaId } = fuente;
    if (!tiendaId || !hayPuenteDeRespaldos()) return () => {};
    const dejarInicial = medio.despues(ESPERA_INICIAL_MS, () => {
      if (tocaRespaldo(tiendaId, { ahora: medio.ahora().getTime() })) void hacerRespaldo();
    });
    let cortes = leer('cortes').length;
    let dejarCorte = () => {};
    const dejarDeVer = nucleo.suscribir(() => {
      const ahora = leer('cortes').length;
      if (ahora === cortes) return;
      dejarCorte();
      if (ahora > cortes) dejarCorte = medio.despues(ESPERA_TRAS_CORTE_MS, () => void hacerRespaldo());
      cortes = ahora;
    });
    return () => {
      dejarInicial();
      dejarCorte();
      dejarDeVer();
    };
  }

  return {
    consultas: {
      datosParaRespaldar: consulta(() => COLECCIONES_RESPALDO.map((c) => leer(c)), datosParaRespaldar),
    },
    acciones: { hacerRespaldo, restaurarRespaldo },
    empezar,
  };
}
