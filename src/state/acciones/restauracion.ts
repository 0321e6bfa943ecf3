import { iguales } from '../../base/iguales.ts';
import { contarCon } from '../../base/texto.ts';
import type { Restauracion } from '../../base/tipos/respaldos.ts';
import {
  MENSAJES_DE_RESPALDO,
  PALABRA_RESTAURAR,
  queImpideRestaurar,
} from '../../reglas/respaldo/mensajes.datos.ts';
import {
  type DatosRespaldados,
  fundirVentasRespaldo,
  type Respaldo,
  validarRespaldo,
} from '../../reglas/respaldo/respaldo.ts';
import { estaRestaurando, restauracionEnCurso, seDetuvo } from '../../reglas/respaldo/restauracion.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import {
  guardarCopiaPendiente,
  leerCopiaPendiente,
  olvidarCopiaPendiente,
} from '../respaldo/copiaPendiente.ts';
import {
  contarCambios,
  contarRegistros,
  type Parte,
  partesQueFaltan,
  ponerParte,
} from '../respaldo/porPartes.ts';
import type { Bitacora } from './bitacora.ts';
import type { Respaldos } from './respaldos.ts';
import type { Tickets } from './tickets.ts';

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
  respaldos: Respaldos;
}

const PACIENCIA_MS = 60_000;
const OTRO_INTENTO_MS = 5_000;
/** La segunda pone lo que otra computadora alcanzó a cambiar durante la primera. */
const VUELTAS = 2;
const QUEDO_A_MEDIAS = 'La tienda quedó a medias: vuelve a restaurar esa copia o la que se guardó antes.';
const NO_EMPEZO =
  'No se pudo empezar la restauración en la nube, así que no se restauró nada. Revisa tu internet y vuelve a intentarlo.';
const NO_QUEDARON = 'la nube no los aceptó, u otra caja los cambió mientras tanto.';

const cuando = new Intl.DateTimeFormat('es-MX', {
  day: 'numeric',
  month: 'long',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
});

interface Resultado {
  /** Registros que no quedaron como en la copia. */
  distintos: number;
  /** Ninguno de los que cambiaban. */
  nada: boolean;
}

type Respuesta = { ok: true; creado: Date } | { ok: false; mensaje: string };
const no = (mensaje: string): Respuesta => ({ ok: false, mensaje });

/**
 * Volver a una copia. Se pone por partes que la nube acepta enteras, con una marca que ven las demás computadoras: si
 * se interrumpe, sigue donde iba al volver a abrir, y si alguien la cancela, lo que faltaba ya no entra.
 */
export function crearRestauracion(nucleo: Nucleo, { bitacora, tickets, respaldos }: Dominios) {
  const { estaComputadora, fuente, cambiar, leer, toast, rechazar } = nucleo;
  const enCurso = () => restauracionEnCurso(leer('restauraciones'));
  const queLoImpide = () => queImpideRestaurar(leer('caja').abierta, tickets.hayAlgoAbierto());
  /** Dónde se guarda la copia que esta computadora está poniendo. */
  const lugar = () => [fuente.tiendaId, estaComputadora.dispositivo(fuente.tiendaId)?.id].join('/');
  /** Restauraciones que otra computadora canceló, o que siguieron cuando se quisieron cancelar. */
  const perdidas = new Set<string>();
  let apagada = false;

  /** Con la tienda cerrada ya no se escribe nada: no terminó, y al volver a abrirla sigue donde iba. */
  const siSigueAbierta = () => (apagada ? new Promise<void>(() => {}) : Promise.resolve());

  /** Un paso que vale solo si nadie la canceló, o si todavía no se había dado. */
  async function dar(
    { id }: Restauracion,
    parte: number,
    marca: Partial<Restauracion>,
    escribir = () => {},
  ): Promise<boolean> {
    nucleo.sellar('restauracion', { id, parte });
    escribir();
    cambiar('restauraciones', (lista) =>
      lista.map((r) => (r.id === id ? { ...r, avance: estaComputadora.ahora(), ...marca } : r)),
    );
    await fuente.entregado();
    await siSigueAbierta();
    return !perdidas.delete(id);
  }

  const cancelar = (marca: Restauracion) =>
    dar(marca, marca.hechas + 1, { termino: estaComputadora.ahora(), cancelada: true });

  /** Deja la tienda como esa copia; null si la cancelaron a medio camino. */
  async function poner(respaldo: Respaldo, marca: Restauracion): Promise<Resultado | null> {
    const datos = fundirVentasRespaldo(respaldo, respaldos.datosParaRespaldar());
    let { hechas } = marca;
    let alEmpezar = 0;
    for (let vuelta = 0; vuelta < VUELTAS; vuelta++) {
      await fuente.ponerseAlCorriente();
      const partes = partesQueFaltan(datos, leer);
      if (vuelta === 0) alEmpezar = contarCambios(partes);
      const total = hechas + partes.length + 1;
      for (const parte of partes) {
        hechas++;
        if (!(await dar(marca, hechas, { hechas, total }, () => ponerLaParte(datos, parte)))) return null;
      }
    }
    await fuente.ponerseAlCorriente();
    const faltan = partesQueFaltan(datos, leer);
    const distintos = contarRegistros(faltan);
    // Sin nada de la copia, su caja y sus ajustes tampoco van.
    if (distintos > 0 && marca.hechas === 0 && contarCambios(faltan) === alEmpezar)
      return (await cancelar({ ...marca, hechas })) ? { distintos, nada: true } : null;
    hechas++;
    // La caja al final: si en la copia estaba abierta, con ella ya se puede vender.
    const quedo = await dar(
      marca,
      hechas,
      { hechas, total: hechas, termino: estaComputadora.ahora() },
      () => {
        const { caja, config } = datos;
        if (config) cambiar('config', () => config);
        if (caja) cambiar('caja', () => caja);
        const menos = distintos > 0 ? `, menos ${contarCon(distintos, 'registro')}` : '';
        bitacora.acciones.registrarMovimiento({
          tipo: 'restauracion',
          nombre: 'Copia restaurada',
          detalle: `se restauró la copia del ${cuando.format(respaldo.creado)}${menos}`,
        });
      },
    );
    if (!quedo) return null;
    await fuente.ponerseAlCorriente();
    const sinPoner = (['caja', 'config'] as const).filter((c) => datos[c] && !iguales(datos[c], leer(c)));
    return { distintos: distintos + sinPoner.length, nada: false };
  }

  function ponerLaParte(datos: DatosRespaldados, parte: Parte): void {
    for (const [coleccion, ids] of parte) {
      const copia = datos[coleccion as keyof DatosRespaldados] as object;
      cambiar(coleccion, (actual) => ponerParte(actual as object, copia, ids) as typeof actual);
    }
  }

  async function terminar(respaldo: Respaldo, marca: Restauracion): Promise<Respuesta> {
    const resultado = await poner(respaldo, marca);
    await olvidarCopiaPendiente(lugar());
    if (!resultado) return no(`La restauración se canceló desde otra computadora. ${QUEDO_A_MEDIAS}`);
    const { distintos, nada } = resultado;
    // No es un aviso, que se va solo: se queda a la vista de quien la pidió.
    if (distintos > 0) {
      const cuantos = contarCon(distintos, 'registro');
      const comoQuedo = nada ? 'No se restauró nada. Faltó poner' : 'Copia restaurada, menos';
      return no(`${comoQuedo} ${cuantos}: ${NO_QUEDARON}`);
    }
    toast('Copia restaurada. Tu tienda quedó como estaba en esa copia.');
    return { ok: true, creado: respaldo.creado };
  }

  async function restaurarRespaldo(
    contenido: string,
    { confirmacion }: { confirmacion: string },
  ): Promise<Respuesta> {
    const { tiendaId } = fuente;
    if (!nucleo.esDueno()) return no('Solo el dueño puede restaurar una copia.');
    if (!tiendaId) return no('En la tienda de demostración no hay nada que restaurar.');
    if (confirmacion !== PALABRA_RESTAURAR) return no(`Escribe ${PALABRA_RESTAURAR} para confirmar.`);
    const antes = queLoImpide();
    if (antes) return no(antes);
    if (!estaComputadora.enLinea()) {
      return no('Conéctate a internet para restaurar: la copia tiene que quedar también en la nube.');
    }
    const copia = validarRespaldo(contenido, { tiendaId });
    if (!copia.ok) return no(MENSAJES_DE_RESPALDO[copia.codigo]);
    if (hayOtra()) return esperaALaOtra();
    if (!(await alcanzar(copia.respaldo))) {
      return no(
        'No se pudo traer el historial de ventas para compararlo con la copia. Revisa tu internet y vuelve a intentarlo: no se restauró nada.',
      );
    }
    if (hayOtra()) return esperaALaOtra();
    const otra = enCurso();
    if (!(await respaldos.guardarAntesDeRestaurar(tiendaId))) {
      return no('No se pudo guardar la copia de seguridad de lo que hay ahora, así que no se restauró nada.');
    }
    const cancelada = otra ? await conPaciencia(cancelar(otra)) : true;
    const noEmpezo = no(otra?.hechas ? `${NO_EMPEZO} ${QUEDO_A_MEDIAS}` : NO_EMPEZO);
    if (cancelada === null) return noEmpezo;
    if (!cancelada) return no('La otra restauración siguió avanzando: espera a que termine.');

    const marca = await marcar(copia.respaldo, contenido);
    if (marca === 'sin nube') return noEmpezo;
    if (!marca) {
      await Promise.race([verLaOtra(), pausa(PACIENCIA_MS)]);
      return esperaALaOtra();
    }
    // Mientras se esperaba pudo abrirse la caja o empezar una venta, aquí o en otra computadora.
    const despues = queLoImpide();
    if (!despues) return terminar(copia.respaldo, marca);
    await conPaciencia(cancelar(marca));
    await olvidarCopiaPendiente(lugar());
    return no(despues);
  }

  /** Otra computadora está restaurando. La que se detuvo no cuenta: se cancela antes de empezar. */
  function hayOtra(): boolean {
    const otra = enCurso();
    return otra !== null && !seDetuvo(otra, estaComputadora.ahora());
  }

  function esperaALaOtra(): Respuesta {
    const otra = enCurso();
    return no(
      otra
        ? `${estaRestaurando(otra)} Espera a que termine.`
        : 'Otra computadora acaba de restaurar una copia. Revisa cómo quedó tu tienda antes de restaurar otra.',
    );
  }

  /**
   * Las demás computadoras saben que se va a restaurar antes de que cambie lo primero. Después de cada restauración solo
   * puede empezar una: null si otra computadora se adelantó. Sin que la nube lo acepte no se empieza.
   */
  async function marcar({ creado }: Respaldo, contenido: string): Promise<Restauracion | 'sin nube' | null> {
    const ahora = estaComputadora.ahora();
    const marca: Restauracion = {
      id: estaComputadora.uid('rs'),
      copia: creado,
      dispositivo: estaComputadora.dispositivo(fuente.tiendaId)?.nombre ?? null,
      empezo: ahora,
      avance: ahora,
      hechas: 0,
      total: 0,
      termino: null,
      ...nucleo.firma(),
    };
    await guardarCopiaPendiente(lugar(), { id: marca.id, contenido });
    const seAdelanto = enCurso() !== null;
    if (!seAdelanto) {
      nucleo.sellar('restauracion', { id: 'nueva', parte: 0 });
      cambiar('restauraciones', (lista) => alFrente(lista, marca));
      const contesto = await conPaciencia(fuente.entregado().then(() => true));
      await siSigueAbierta();
      if (!contesto) {
        // Si todavía llega, llega también que ya no.
        void cancelar(marca);
        await olvidarCopiaPendiente(lugar());
        return 'sin nube';
      }
    }
    if (seAdelanto || perdidas.delete(marca.id)) {
      await olvidarCopiaPendiente(lugar());
      return null;
    }
    // Lo que las demás hicieron antes de ver la marca ya está en la nube: tiene que estar también aquí.
    await fuente.ponerseAlCorriente();
    if (leer('restauraciones').some(({ id }) => id === marca.id)) return marca;
    await olvidarCopiaPendiente(lugar());
    return 'sin nube';
  }

  /** La marca de quien se adelantó llega un poco después de saber que se adelantó. */
  const verLaOtra = () =>
    new Promise<void>((seguir) => {
      const dejar = nucleo.suscribir(mirar);
      function mirar() {
        if (!enCurso()) return;
        dejar();
        seguir();
      }
      mirar();
    });

  /**
   * Con la copia se compara lo que hay en la nube, no lo que esta computadora alcanzó a ver, y las ventas desde donde
   * ella empieza. Falso si no llegó todo.
   */
  async function alcanzar({ ventasDesde }: Respaldo): Promise<boolean> {
    const traer = async () => {
      await fuente.ponerseAlCorriente();
      const alcance = fuente.alcance();
      if (!ventasDesde || !alcance || ventasDesde >= alcance.desde) return true;
      await fuente.ampliar(ventasDesde);
      await fuente.ponerseAlCorriente();
      return ventasDesde >= (fuente.alcance()?.desde ?? ventasDesde);
    };
    return Promise.race([traer().catch(() => false), pausa(PACIENCIA_MS).then(() => false)]);
  }
  const pausa = (ms: number) => new Promise<void>((seguir) => void estaComputadora.despues(ms, seguir));
  /** null si la nube no contesta. */
  const conPaciencia = <T>(paso: Promise<T>) => Promise.race([paso, pausa(PACIENCIA_MS).then(() => null)]);

  /**
   * La que se quedó a medias cuando esta computadora se apagó. Mientras no termine nadie abre la caja: si el historial
   * tarda en llegar, se sigue esperando.
   */
  async function retomar(): Promise<void> {
    const pendiente = await leerCopiaPendiente(lugar());
    if (!pendiente) return;
    await fuente.ponerseAlCorriente();
    const copia = validarRespaldo(pendiente.contenido, { tiendaId: fuente.tiendaId });
    const sigue = () => (enCurso()?.id === pendiente.id ? enCurso() : null);
    while (copia.ok && sigue() && !apagada && !(await alcanzar(copia.respaldo))) await pausa(OTRO_INTENTO_MS);
    if (apagada) return;
    const marca = sigue();
    if (!marca || !copia.ok) await olvidarCopiaPendiente(lugar());
    else {
      const respuesta = await terminar(copia.respaldo, marca);
      if (!respuesta.ok) toast(respuesta.mensaje, 'bad');
    }
  }

  async function cancelarRestauracion(): Promise<boolean> {
    const marca = enCurso();
    if (!marca) return false;
    if (!nucleo.esDueno() || !seDetuvo(marca, estaComputadora.ahora())) {
      rechazar(
        nucleo.esDueno()
          ? `${estaRestaurando(marca)} Espera a que termine.`
          : 'Solo el dueño puede cancelar una restauración.',
      );
      return false;
    }
    if (!(await cancelar(marca))) {
      rechazar('La restauración siguió avanzando: espera a que termine.');
      return false;
    }
    toast(marca.hechas > 0 ? `Restauración cancelada. ${QUEDO_A_MEDIAS}` : 'Restauración cancelada.');
    return true;
  }

  return {
    valores: { restauracion: enCurso },
    acciones: { restaurarRespaldo, cancelarRestauracion },
    empezar(): () => void {
      const dejarSellos = nucleo.alPerderSello(['restauracion'], ({ escrituras }) => {
        for (const { campo, id } of escrituras) if (campo === 'restauraciones') perdidas.add(id);
      });
      if (fuente.tiendaId) void retomar();
      return () => {
        apagada = true;
        dejarSellos();
      };
    },
  };
}
