import { collection, doc, type Firestore, onSnapshot, type Query, query, where } from 'firebase/firestore';
import { COLECCIONES_TIENDA, esLista } from '../../base/colecciones.ts';
import { diaLocal } from '../../base/fechas.ts';
import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';
import { datosVacios, VENTANAS_TIEMPO } from './colecciones.datos.ts';
import { compararListas, compararMapas } from './diferencias.ts';
import { Documentos } from './documentos.ts';
import { Envios } from './envios.ts';
import { iguales } from './iguales.ts';
import { leerDocumento } from './lectura.ts';
import type { Cambio, ConId } from './listas.ts';
import { Llegadas, type Tocados } from './llegadas.ts';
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

type Mapa = Readonly<Record<string, unknown>>;

interface Escucha {
  campo: Coleccion;
  /** Cuenta para saber si la tienda ya cargó. */
  inicial: boolean;
  /** Ya contestó algo, aunque sea con lo que había guardado aquí. */
  respondio: boolean;
  /** Ya dijo todo lo que hay; `recibida`, además, ya se publicó. */
  completa: boolean;
  recibida: boolean;
  /** Contestó, pero solo con lo que había guardado en esta computadora. */
  sinServidor: boolean;
  alLlegar: (() => void) | undefined;
  cancelar(): void;
}

export function crearRepositorio(
  tiendaId: string,
  configInicial: DatosTienda['config'],
  db: Firestore,
  alrededores: Alrededores,
): Repositorio {
  const { conexion, ahora, salida } = alrededores;
  const inicial = datosVacios(configInicial);
  const colecciones = new Map<Coleccion, Documentos>(
    COLECCIONES_TIENDA.map((campo) => [campo, new Documentos(campo, inicial[campo])]),
  );
  const suscriptores = new Set<() => void>();
  const escuchas = new Set<Escucha>();
  const seConocia = alrededores.yaSincronizo();
  let entornoRecibido = false;
  let diarioLeido = false;
  let huboContacto = false;
  let cerrado = false;

  const hoy = new Date(ahora());
  const inicioVentas = diaLocal(hoy.getFullYear(), hoy.getMonth() - VENTANAS_TIEMPO.ventas.meses, 1);
  let instantanea: InstantaneaRepositorio = {
    datos: inicial,
    cargando: true,
    iniciado: false,
    error: null,
    ventanas: { ventas: { desde: inicioVentas, cargando: false } },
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

  /** Vuelve a armar las colecciones donde cambiaron esos documentos y las publica si algo se nota. */
  function refrescar(tocados: Tocados): void {
    const cambiadas: Partial<DatosTienda> = {};
    for (const [campo, ids] of tocados) {
      const valor = documentosDe(campo).actualizar(instantanea.datos[campo], ids);
      if (valor !== instantanea.datos[campo]) Object.assign(cambiadas, { [campo]: valor });
    }
    const cargando = sigueCargando();
    if (Object.keys(cambiadas).length === 0 && cargando === instantanea.cargando) return;
    publicar({ datos: { ...instantanea.datos, ...cambiadas }, cargando });
  }

  const llegadas = new Llegadas((tocados) => {
    const primeras = [...escuchas].filter((escucha) => escucha.completa && !escucha.recibida);
    for (const escucha of primeras) escucha.recibida = true;
    for (const { campo } of primeras) {
      documentosDe(campo).completa = [...escuchas].every((e) => e.campo !== campo || e.recibida);
    }
    refrescar(tocados);
    envios.tacharLoQueVolvio();
    for (const escucha of primeras) escucha.alLlegar?.();
    ventanas.revisar();
    anotarSincronizada();
  });

  const sigueCargando = () =>
    !entornoRecibido || !diarioLeido || [...escuchas].some((escucha) => escucha.inicial && !escucha.recibida);

  /**
   * Sin copia local y con una conexión lenta, la primera respuesta llega vacía y sin pasar por la nube:
   * creerle mostraría vacía una tienda que no lo está.
   */
  const esDeFiar = (vacia: boolean, deLaNube: boolean) =>
    deLaNube || !vacia || seConocia || !conexion.enLinea();

  function escuchar(
    campo: Coleccion,
    consulta: Query,
    opciones: { inicial: boolean; alLlegar?(): void },
  ): Escucha {
    const documentos = documentosDe(campo);
    const escucha: Escucha = {
      campo,
      inicial: opciones.inicial,
      respondio: false,
      completa: false,
      recibida: false,
      sinServidor: false,
      alLlegar: opciones.alLlegar,
      cancelar: () => {},
    };
    escuchas.add(escucha);
    escucha.cancelar = onSnapshot(
      consulta,
      // Sin los avisos de procedencia no habría segunda respuesta cuando la nube confirma sin novedades.
      { includeMetadataChanges: true },
      (respuesta) => {
        const cambios = respuesta.docChanges();
        for (const { type, doc: documento } of cambios) {
          const leido = leerDocumento(campo, documento);
          const aMedias = esLista(campo) && !leido.valor.id;
          if (type === 'removed' || aMedias) documentos.soltar(documento.id, escucha);
          else documentos.recibir(documento.id, leido, escucha);
          if (leido.lote) envios.reconocer(leido.lote, leido.hora);
        }
        const deLaNube = !respuesta.metadata.fromCache;
        if (deLaNube) huboContacto = true;
        escucha.respondio = true;
        escucha.sinServidor = !deLaNube;
        escucha.completa ||= opciones.inicial ? esDeFiar(respuesta.empty, deLaNube) : deLaNube;
        llegadas.anotar(
          campo,
          cambios.map((c) => c.doc.id),
        );
      },
      fallar,
    );
    return escucha;
  }

  let anotada = seConocia;
  function anotarSincronizada(): void {
    if (anotada || instantanea.cargando || [...escuchas].some((e) => e.inicial && e.sinServidor)) return;
    anotada = true;
    alrededores.marcarSincronizada();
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
      for (const [campo, ids] of tocados) llegadas.anotar(campo, ids);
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
    inicio: inicioVentas,
    conexion,
    abrir(desde, hasta, alLlegar) {
      const { fecha } = VENTANAS_TIEMPO.ventas;
      const limites = [where(fecha, '>=', desde), ...(hasta ? [where(fecha, '<', hasta)] : [])];
      const escucha = escuchar('ventas', query(ruta('ventas'), ...limites), { inicial: !hasta, alLlegar });
      return () => escucha.respondio;
    },
    publicar: (ventana) => publicar({ ventanas: { ...instantanea.ventanas, ventas: ventana } }),
  });

  for (const campo of COLECCIONES_TIENDA) {
    if (campo !== 'ventas') escuchar(campo, ruta(campo), { inicial: true });
  }
  ventanas.empezar();
  escuchar('ventas', query(ruta('ventas'), where(VENTANAS_TIEMPO.ventas.ademas, '>', 0)), { inicial: true });

  const dejarEntorno = onSnapshot(
    entorno,
    { includeMetadataChanges: true },
    (estado) => {
      if (!estado.metadata.fromCache) huboContacto = true;
      if (!esDeFiar(!estado.exists(), !estado.metadata.fromCache)) return;
      entornoRecibido = true;
      const iniciado = estado.data()?.iniciado === true;
      const cargando = sigueCargando();
      if (iniciado !== instantanea.iniciado || cargando !== instantanea.cargando)
        publicar({ iniciado, cargando });
      anotarSincronizada();
    },
    fallar,
  );

  const paciencias = Object.values(PACIENCIA_MS).map((espera) =>
    setTimeout(() => {
      const sigueBajando = huboContacto && espera < PACIENCIA_MS.bajando;
      if (instantanea.cargando && conexion.enLinea() && !sigueBajando) {
        fallar(new Error('la tienda no contestó a tiempo'));
      }
    }, espera),
  );

  /** Al irse el internet, lo que ya contestó la copia local es todo lo que va a haber. */
  const dejarConexion = conexion.alCambiar(() => {
    if (conexion.enLinea()) return;
    llegadas.vaciar();
    for (const escucha of escuchas) if (escucha.inicial && escucha.sinServidor) escucha.recibida = true;
    if (sigueCargando() !== instantanea.cargando) publicar({ cargando: sigueCargando() });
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
    alCorriente: () =>
      !instantanea.cargando && !envios.hayEnCamino() && ![...escuchas].some((escucha) => escucha.sinServidor),
    empezar: () => salida.empezarTienda(),
    cerrar() {
      if (cerrado) return;
      envios.enviar();
      salida.cerrar();
      cerrado = true;
      for (const paciencia of paciencias) clearTimeout(paciencia);
      dejarConexion();
      dejarEntorno();
      for (const escucha of escuchas) escucha.cancelar();
      escuchas.clear();
      suscriptores.clear();
      ventanas.cerrar();
    },
  };
}
