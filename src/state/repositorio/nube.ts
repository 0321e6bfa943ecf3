import {
  collection,
  doc,
  type Firestore,
  getDocFromCache,
  onSnapshot,
  type Query,
  query,
  where,
} from 'firebase/firestore';
import { COLECCIONES_TIENDA, esLista } from '../../base/colecciones.ts';
import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';
import { enTiempoLibre } from '../enTiempoLibre.ts';
import { datosVacios, inicioDeVentas, TURNOS_AL_ABRIR, VENTANAS_TIEMPO } from './colecciones.datos.ts';
import { compararListas, compararMapas } from './diferencias.ts';
import { Documentos } from './documentos.ts';
import { Envios } from './envios.ts';
import { Escuchas } from './escuchas.ts';
import { iguales } from './iguales.ts';
import { leerDocumento } from './lectura.ts';
import type { Cambio, ConId } from './listas.ts';
import type { Tocados } from './llegadas.ts';
import { estaEnOrden, numerarNuevos } from './orden.ts';
import type { Actualizador, Alrededores, InstantaneaRepositorio, Repositorio } from './tipos.ts';
import { Ventanas } from './ventanas.ts';

const NO_SE_SINCRONIZO =
  'No se pudieron sincronizar los datos de esta tienda. Revisa tu conexión y vuelve a intentarlo.';

/**
 * Una computadora nueva no puede esperar para siempre su primer contacto con la tienda. Ya con él, bajar veinte
 * mil productos a una computadora lenta tarda minutos: volver a cargar la página sería empezar de cero.
 */
const PACIENCIA_MS = { sinContacto: 45_000, bajando: 10 * 60_000 };

/** Entre productos y cortes. Una tienda con más tarda, y no llega de un golpe sin que la pantalla se trabe. */
const ES_GRANDE = 1500;
/** Lo que una chica espera a estar completa antes de abrir con lo que hace falta para cobrar. */
const ESPERA_COMPLETA_MS = 3_000;

type Mapa = Readonly<Record<string, unknown>>;

export function crearRepositorio(
  tiendaId: string,
  configInicial: DatosTienda['config'],
  db: Firestore,
  alrededores: Alrededores,
): Repositorio {
  const { conexion, ahora, salida, recibidas } = alrededores;
  const inicial = datosVacios(configInicial);
  const colecciones = new Map<Coleccion, Documentos>(
    COLECCIONES_TIENDA.map((campo) => [campo, new Documentos(campo, inicial[campo])]),
  );
  const suscriptores = new Set<() => void>();
  let entornoRecibido = false;
  let diarioLeido = false;
  let conLoNecesario = false;
  let cerrado = false;

  const hoy = new Date(ahora());
  let instantanea: InstantaneaRepositorio = {
    datos: inicial,
    cargando: true,
    iniciado: false,
    error: null,
    faltan: new Set(COLECCIONES_TIENDA),
    ventanas: { ventas: { desde: hoy, cargando: false } },
  };

  const documentosDe = (campo: Coleccion) => colecciones.get(campo) as Documentos;
  const ruta = (campo: string) => collection(db, 'tiendas', tiendaId, campo);
  const entorno = doc(db, 'tiendas', tiendaId, 'entorno', 'estado');

  function publicar(cambios: Partial<InstantaneaRepositorio>): void {
    instantanea = { ...instantanea, ...cambios };
    for (const avisar of [...suscriptores]) avisar();
  }

  function fallar(error: unknown): void {
    console.error('[datos de tienda]', error);
    if (!cerrado && !instantanea.error) publicar({ error: NO_SE_SINCRONIZO });
  }

  /** Vuelve a armar las colecciones donde cambiaron esos documentos y publica lo que se note. */
  function refrescar(tocados: Tocados, cambios: Partial<InstantaneaRepositorio> = {}): void {
    const datos: Partial<DatosTienda> = {};
    for (const [campo, ids] of tocados) {
      const valor = documentosDe(campo).actualizar(instantanea.datos[campo], ids);
      if (valor !== instantanea.datos[campo]) Object.assign(datos, { [campo]: valor });
    }
    if (Object.keys(datos).length > 0) cambios.datos = { ...instantanea.datos, ...datos };
    const cargando = !entornoRecibido || !diarioLeido || !conLoNecesario;
    if (cargando !== instantanea.cargando) cambios.cargando = cargando;
    const faltan = COLECCIONES_TIENDA.filter((campo) => !documentosDe(campo).completa);
    if (faltan.length !== instantanea.faltan.size) cambios.faltan = new Set(faltan);
    if (Object.keys(cambios).length > 0) publicar(cambios);
  }

  const escuchas = new Escuchas({
    documentosDe,
    seConoce: recibidas.tiene,
    conexion,
    reconocer: (lote, hora) => envios.reconocer(lote, hora),
    alLlegar(tocados) {
      refrescar(tocados);
      envios.tacharLoQueVolvio();
      ventanas.revisar();
      anotarRecibidas();
    },
    alFallar: fallar,
  });

  const porAnotar = new Set(COLECCIONES_TIENDA.filter((campo) => !recibidas.tiene(campo)));
  function anotarRecibidas(): void {
    for (const campo of porAnotar) {
      if (!documentosDe(campo).completa || !escuchas.alDia(campo)) continue;
      porAnotar.delete(campo);
      recibidas.anotar(campo);
    }
  }

  const envios = new Envios({
    salida,
    colecciones,
    seEspera: (campo, valor) =>
      campo !== 'ventas' ||
      !valor ||
      Number(valor.fiado) > 0 ||
      (valor.hora as Date) >= ventanas.abiertaDesde(),
    // Con lo que esté llegando: una respuesta a medio recibir mostraría una venta sin lo que bajó del estante.
    refrescar(tocados) {
      for (const [campo, ids] of tocados) escuchas.llegadas.anotar(campo, ids);
    },
    rechazadas(errores) {
      alrededores.guardarRechazadas(errores);
      fallar(errores[0]?.error);
    },
  });

  // Antes que nada de la nube: lo vendido que no había salido se ve desde que abre.
  void salida.lista.then(() => {
    diarioLeido = true;
    if (!cerrado) refrescar(envios.recordar());
  });

  const ventanas = new Ventanas({
    hoy,
    inicio: inicioDeVentas(hoy),
    conexion,
    abrir(desde, hasta, alLlegar, exigente) {
      const { fecha } = VENTANAS_TIEMPO.ventas;
      const limites = [where(fecha, '>=', desde), ...(hasta ? [where(fecha, '<', hasta)] : [])];
      const escucha = escuchas.abrir('ventas', query(ruta('ventas'), ...limites), alLlegar, exigente);
      return () => escucha.respondio;
    },
    publicar: (ventana) => publicar({ ventanas: { ...instantanea.ventanas, ventas: ventana } }),
  });

  const traer = (campo: Coleccion, consulta: Query = ruta(campo)) =>
    new Promise<void>((seguir) => escuchas.abrir(campo, consulta, seguir));
  const yaLlegaron = (campos: readonly Coleccion[]) => {
    for (const campo of campos) documentosDe(campo).completa = true;
    refrescar(new Map());
    anotarRecibidas();
  };
  /** Una tienda chica abre completa. Una grande, con lo que hace falta para cobrar, y lo demás llega de poco en poco. */
  async function traerTodo(): Promise<void> {
    const [paraCobrar = [], ...turnos] = TURNOS_AL_ABRIR;
    const traerTurno = async (turno: readonly Coleccion[]) => {
      await Promise.all(turno.map((campo) => traer(campo)));
      yaLlegaron(turno);
    };
    await Promise.all([...paraCobrar.map((campo) => traer(campo)), revisarCobrados()]);
    const abrir = () => {
      conLoNecesario = true;
      refrescar(new Map());
    };
    yaLlegaron(paraCobrar);
    const esGrande = instantanea.datos.productos.length + instantanea.datos.cortes.length > ES_GRANDE;
    if (esGrande) abrir();
    else setTimeout(abrir, ESPERA_COMPLETA_MS);
    const pedir = async (llega: Promise<void>) => {
      if (!esGrande) return;
      await llega;
      // Entre uno y otro, quien cobra tiene su turno.
      await new Promise<void>((seguir) => enTiempoLibre(seguir));
    };
    const otros: Promise<void>[] = [];
    for (const turno of turnos) {
      const llega = traerTurno(turno);
      otros.push(llega);
      await pedir(llega);
    }
    const seDeben = traer('ventas', query(ruta('ventas'), where(VENTANAS_TIEMPO.ventas.ademas, '>', 0)));
    await pedir(seDeben);
    await Promise.all([...otros, seDeben, ventanas.empezar(pedir)]);
    yaLlegaron(['ventas']);
    abrir();
  }

  /** Un ticket que alcanzó a cobrarse antes de un apagón no se vuelve a abrir: sus ventas no pueden llegar después. */
  async function revisarCobrados(): Promise<void> {
    const alAbrir = {};
    await Promise.all(
      alrededores.ventasPorRevisar.map(async (id) => {
        const guardada = await getDocFromCache(doc(ruta('ventas'), id)).catch(() => null);
        if (guardada?.exists())
          documentosDe('ventas').recibir(id, leerDocumento('ventas', guardada), alAbrir);
      }),
    );
    refrescar(new Map([['ventas', new Set(alrededores.ventasPorRevisar)]]));
  }
  void traerTodo();

  const dejarEntorno = onSnapshot(
    entorno,
    { includeMetadataChanges: true },
    (estado) => {
      if (!escuchas.esDeFiar('config', !estado.exists(), !estado.metadata.fromCache)) return;
      entornoRecibido = true;
      const iniciado = estado.data()?.iniciado === true;
      // Junto con lo demás: vista a medias, una tienda que ya empezó parecería la de demostración.
      refrescar(new Map(), iniciado === instantanea.iniciado ? {} : { iniciado });
    },
    fallar,
  );

  const paciencias = Object.values(PACIENCIA_MS).map((espera) =>
    setTimeout(() => {
      const sigueBajando = escuchas.huboContacto && espera < PACIENCIA_MS.bajando;
      if (instantanea.cargando && conexion.enLinea() && !sigueBajando) {
        fallar(new Error('la tienda no contestó a tiempo'));
      }
    }, espera),
  );

  const dejarConexion = conexion.alCambiar(() => {
    if (!conexion.enLinea()) escuchas.conformarse();
  });

  function cambiosDe<C extends Coleccion>(campo: C, previo: DatosTienda[C], valor: DatosTienda[C]): Cambio[] {
    if (campo !== 'resumenes') return iguales(previo, valor) ? [] : [{ id: 'actual', valor, antes: previo }];
    return compararMapas(previo as object as Mapa, valor as object as Mapa);
  }

  function cambiarLista(documentos: Documentos, previa: readonly ConId[], nueva: readonly ConId[]): Cambio[] {
    const { cambios, nuevos } = compararListas(previa, nueva);
    for (const { id, valor } of cambios) if (!valor) documentos.ordenes.delete(id);
    numerarNuevos(nueva, documentos.ordenes, ahora(), nuevos ?? undefined);
    if (!estaEnOrden(nueva, documentos.ordenes, nuevos ?? undefined)) documentos.desacomodada = true;
    return cambios;
  }

  function cambiar<C extends Coleccion>(campo: C, cambio: Actualizador<C>): void {
    if (cerrado || instantanea.cargando || instantanea.error) return;
    const previo = instantanea.datos[campo];
    const valor = cambio(previo);
    if (valor === previo) return;
    const documentos = documentosDe(campo);
    const cambios = esLista(campo)
      ? cambiarLista(documentos, previo as unknown as ConId[], valor as unknown as ConId[])
      : cambiosDe(campo, previo, valor);
    for (const { id, valor: nuevo, antes } of cambios) {
      const unico = !esLista(campo) && campo !== 'resumenes';
      const base = unico && !documentos.conocido(id) ? undefined : antes;
      envios.encolar(campo, id, nuevo as Record<string, unknown>, base as Record<string, unknown>);
    }
    const ordenado = documentos.desacomodada ? documentos.actualizar(valor, []) : valor;
    publicar({ datos: { ...instantanea.datos, [campo]: ordenado } });
  }

  return {
    tiendaId,
    leer: () => instantanea,
    suscribir(escucha) {
      suscriptores.add(escucha);
      return () => suscriptores.delete(escucha);
    },
    cambiar,
    ampliar: (campo, desde) =>
      cerrado || campo !== 'ventas' || Number.isNaN(desde.getTime())
        ? Promise.resolve()
        : ventanas.ampliar(desde),
    sellar: (sello) => envios.sellar(sello),
    alPerderSello: (escucha) => envios.alPerderSello(escucha),
    async guardado() {
      await null; // lo escrito en este turno sale al terminarlo
      return salida.guardado();
    },
    async entregado() {
      await null;
      await salida.contestado();
    },
    alCorriente: () => instantanea.faltan.size === 0 && !envios.hayEnCamino() && escuchas.alDia(),
    empezar: () => salida.empezarTienda(),
    cerrar() {
      if (cerrado) return;
      envios.enviar();
      salida.cerrar();
      cerrado = true;
      for (const paciencia of paciencias) clearTimeout(paciencia);
      dejarConexion();
      dejarEntorno();
      escuchas.cerrar();
      suscriptores.clear();
      ventanas.cerrar();
    },
  };
}
