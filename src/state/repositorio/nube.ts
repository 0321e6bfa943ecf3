import { COLECCIONES_TIENDA, esLista } from '../../base/colecciones.ts';
import { deClaveDia } from '../../base/fechas.ts';
import { iguales } from '../../base/iguales.ts';
import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';
import {
  datosVacios,
  inicioDeVentas,
  TANDAS_AL_ABRIR,
  VENTANAS_TIEMPO,
} from '../documento/colecciones.datos.ts';
import { compararListas, compararMapas } from '../documento/diferencias.ts';
import type { Cambio, ConId } from '../documento/listas.ts';
import { estaEnOrden, numerarNuevos } from '../documento/orden.ts';
import type { Pregunta } from '../oyente/mensajes.ts';
import type { Oido } from '../oyente/oido.ts';
import { CargaDeVentas, NINGUNA_CARGADA } from './cargaDeVentas.ts';
import { Documentos } from './documentos.ts';
import { Envios } from './envios.ts';
import { Escuchas } from './escuchas.ts';
import type { Tocados } from './llegadas.ts';
import type { Actualizador, Alrededores, InstantaneaRepositorio, Repositorio } from './tipos.ts';
import { ES_GRANDE, traerTienda } from './traerTienda.ts';

const NO_SE_SINCRONIZO =
  'No se pudieron sincronizar los datos de esta tienda. Revisa tu conexión y vuelve a intentarlo.';

const SIN_COPIA =
  'En esta computadora no está la copia de tu tienda, y la nube no contesta. Revisa tu internet: en cuanto vuelva, tu tienda se abre sola. Lo que ya cobraste aquí sigue guardado.';

const [PARA_ABRIR = []] = TANDAS_AL_ABRIR;

/** Mientras no abre, cada cuánto se le pregunta a la nube si sigue ahí. */
const SIN_ABRIR_MS = 5_000;
/**
 * Lo que se espera a que abra. Leer la copia puede tardar; bajar veinte mil productos a una computadora lenta toma minutos,
 * y volver a cargar la página sería empezar de cero.
 */
const PACIENCIA_MS = { leyendo: 45_000, bajando: 10 * 60_000 };
/** Para saber si la tienda ya está al corriente. */
const ENTRE_MIRADAS_MS = 100;

type Mapa = Readonly<Record<string, unknown>>;

export function crearRepositorio(
  tiendaId: string,
  configInicial: DatosTienda['config'],
  oido: Oido,
  alrededores: Alrededores,
): Repositorio {
  const { conexion, ahora, salida, recibidas, foto } = alrededores;
  const inicial = datosVacios(configInicial);
  const colecciones = new Map<Coleccion, Documentos>(
    COLECCIONES_TIENDA.map((campo) => [
      campo,
      new Documentos(campo, inicial[campo], (id, falta) => alrededores.apartar(campo, id, falta)),
    ]),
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
    ventanas: { ventas: NINGUNA_CARGADA },
  };

  /**
   * Ya se tuvo aquí, completo, todo lo que hace falta para abrir. Sin internet, lo que no haya llegado no la detiene; antes,
   * una lista que falta parecería vacía, y sin contraseñas ni ajustes abriría para cualquiera.
   */
  const seConoceLaTienda = () => recibidas.tiene('config');
  const seConforma = () => seConoceLaTienda() && !conexion.enLinea();
  /** Lo que hace falta para abrir se anota junto: la lista que falta la pide una versión nueva. Los productos, no: hay foto. */
  const seConoce = (campo: Coleccion) =>
    recibidas.tiene(campo) || (seConoceLaTienda() && campo !== 'productos' && PARA_ABRIR.includes(campo));

  const seEscribe = () => !cerrado && !instantanea.cargando && !instantanea.error;
  const documentosDe = (campo: Coleccion) => colecciones.get(campo) as Documentos;
  const ruta = (campo: string) => `tiendas/${tiendaId}/${campo}`;

  function publicar(cambios: Partial<InstantaneaRepositorio>): void {
    instantanea = { ...instantanea, ...cambios };
    for (const avisar of [...suscriptores]) avisar();
  }

  function fallar(error: unknown, dice = NO_SE_SINCRONIZO): void {
    console.error('[datos de tienda]', error);
    // La que se quita sola deja su lugar a otra que no.
    if (!cerrado && (!instantanea.error || instantanea.error === SIN_COPIA)) publicar({ error: dice });
  }

  /** Con la tienda abierta se sigue vendiendo, como sin internet. */
  function alNoOir(error: unknown, insistir: () => void): void {
    if (instantanea.cargando) fallar(error);
    else insistir();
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
    if (instantanea.error === SIN_COPIA && !cargando) cambios.error = null;
    const faltan = COLECCIONES_TIENDA.filter((campo) => !documentosDe(campo).completa);
    if (faltan.length !== instantanea.faltan.size) cambios.faltan = new Set(faltan);
    if (Object.keys(cambios).length > 0) publicar(cambios);
  }

  /** Solo una tienda grande gana algo con la foto: la que dejó de serlo se queda sin ella. */
  function fotografiar(ids: Iterable<string>): void {
    const productos = documentosDe('productos');
    if (!productos.completa) return;
    const esGrande = productos.cuantos() > ES_GRANDE;
    foto?.actualizar(ids, (id) => (esGrande ? productos.retratar(id) : undefined));
  }

  const escuchas = new Escuchas({
    oido,
    documentosDe,
    seConoce,
    copia: recibidas.copia,
    seConforma,
    reconocer: (lote, hora) => envios.reconocer(lote, hora),
    alLlegar(tocados) {
      refrescar(tocados);
      envios.alLlegar();
      cargaDeVentas.revisar();
      anotarRecibidas();
      fotografiar(tocados.get('productos') ?? []);
    },
    alFallar: alNoOir,
  });

  let soltarFoto: (() => void) | null = null;
  function anotarRecibidas(): void {
    const esta = (campo: Coleccion) =>
      recibidas.tiene(campo) || (documentosDe(campo).completa && escuchas.enLaCopia(campo));
    // Anotado por separado, sin internet abriría con una parte.
    const alcanza =
      entornoRecibido && PARA_ABRIR.every((campo) => esta(campo) || (campo === 'productos' && soltarFoto));
    const nuevas = COLECCIONES_TIENDA.filter((campo) => alcanza && !recibidas.tiene(campo) && esta(campo));
    if (nuevas.length > 0) recibidas.anotar(nuevas);
    // Si la copia local se tiró y se fue el internet antes de bajarla otra vez, la foto es todo lo que hay.
    if (!soltarFoto || !documentosDe('productos').completa || !recibidas.tiene('productos')) return;
    const soltar = soltarFoto;
    soltarFoto = null;
    soltar();
  }

  const envios = new Envios({
    salida,
    colecciones,
    seEscribe,
    seEspera: (campo, valor) =>
      campo !== 'ventas' ||
      !valor ||
      Number(valor.fiado) > 0 ||
      (valor.hora as Date) >= cargaDeVentas.abiertaDesde(),
    // Con lo que esté llegando: una respuesta a medio recibir mostraría una venta sin lo que bajó del estante.
    refrescar(tocados) {
      for (const [campo, ids] of tocados) escuchas.llegadas.anotar(campo, ids);
    },
    refrescarYa: (tocados) => refrescar(tocados),
    rechazadas(errores, { sellos }) {
      alrededores.guardarRechazadas(errores);
      const de = (clase: string) => sellos.some((sello) => sello.startsWith(clase));
      // Todavía no cambiaba nada: a quien la pidió se le dice que no empezó.
      if (de('restauracion:nueva:')) return;
      // Detenida a medio restaurar, la tienda no quedaría ni como estaba ni como la copia.
      if (!de('restauracion:') || errores.some(({ campo }) => campo === 'restauraciones'))
        fallar(errores[0]?.error);
    },
  });

  // Antes que nada de la nube: lo vendido que no había salido se ve desde que abre.
  const alLeerDiario = salida.lista.then(() => {
    diarioLeido = true;
    if (!cerrado) refrescar(envios.recordar());
  });

  const contesta = async () => conexion.enLinea() && (await salida.leer('entorno', 'estado')) !== undefined;

  const cargaDeVentas = new CargaDeVentas({
    hoy,
    inicio: inicioDeVentas(hoy),
    conexion,
    primerDia() {
      const [dia] = Object.keys(instantanea.datos.resumenes).sort();
      return dia ? deClaveDia(dia) : null;
    },
    abrir(desde, hasta, alLlegar, exigente) {
      const { fecha } = VENTANAS_TIEMPO.ventas;
      const donde: Pregunta['donde'] = [
        [fecha, '>=', desde],
        ...(hasta ? [[fecha, '<', hasta] as const] : []),
      ];
      return escuchas.abrir('ventas', { ruta: ruta('ventas'), donde }, alLlegar, exigente);
    },
    contesta,
    publicar: (alcance) => publicar({ ventanas: { ...instantanea.ventanas, ventas: alcance } }),
  });

  void traerTienda({
    documentosDe,
    ruta,
    oido,
    escuchas,
    cargaDeVentas,
    foto,
    alConocerProductos(soltar) {
      soltarFoto = soltar;
    },
    fotografiar,
    seConoce: recibidas.tiene,
    diarioLeido: alLeerDiario,
    ventasPorRevisar: alrededores.ventasPorRevisar,
    refrescar,
    abrir() {
      conLoNecesario = true;
      oido.conDescansos();
      refrescar(new Map());
    },
    yaLlegaron(campos) {
      for (const campo of campos) documentosDe(campo).completa = true;
      refrescar(new Map());
      anotarRecibidas();
    },
  });

  const dejarEntorno = oido.escuchar(
    { ruta: ruta('entorno/estado') },
    ({ documentos: [estado], deLaNube }) => {
      // Sin copia ni internet no se sabe si ya empezó: abriría la de demostración, y lo que se cobra ahí se pierde.
      const seSabe = estado?.seFue === false || deLaNube || seConoceLaTienda();
      escuchas.huboContacto ||= deLaNube;
      // Al preguntar de nuevo contesta antes la copia, que pudo tirarse mientras tanto.
      if (!seSabe || (entornoRecibido && !deLaNube)) return;
      entornoRecibido = true;
      const iniciado = estado?.valor.iniciado === true;
      // Junto con lo demás: vista a medias, una tienda que ya empezó parecería la de demostración.
      refrescar(new Map(), iniciado === instantanea.iniciado ? {} : { iniciado });
      anotarRecibidas();
    },
    alNoOir,
  );

  /** Dice por qué no abre. Una nube que se calla a medio bajar no avisa. */
  async function cuidarQueAbra(): Promise<void> {
    let desde = performance.now();
    while (!cerrado && instantanea.cargando) {
      await new Promise((seguir) => setTimeout(seguir, SIN_ABRIR_MS));
      const lleva = performance.now() - desde;
      if ((!recibidas.copia() || seConoceLaTienda()) && lleva < PACIENCIA_MS.leyendo) continue;
      const contesto = escuchas.huboContacto && (await contesta());
      if (!instantanea.cargando) return;
      if (!contesto) {
        desde = performance.now();
        if (!instantanea.error) fallar(new Error('falta bajar la tienda, y la nube no contesta'), SIN_COPIA);
      } else if (lleva > PACIENCIA_MS.bajando) fallar(new Error('la tienda no terminó de llegar'));
      else if (instantanea.error === SIN_COPIA) publicar({ error: null });
    }
  }
  void cuidarQueAbra();

  const dejarConexion = conexion.alCambiar(() => {
    if (seConforma()) escuchas.conformarse();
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
    if (!seEscribe()) return;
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
    const ordenado = documentos.desacomodada ? documentos.acomodar(valor) : valor;
    publicar({ datos: { ...instantanea.datos, [campo]: ordenado } });
  }

  const alCorriente = () =>
    instantanea.faltan.size === 0 && !envios.hayEnCamino() && escuchas.alDia() && !escuchas.hayPorVer();

  return {
    tiendaId,
    leer: () => instantanea,
    horas: (campo, id) => documentosDe(campo).horas(id),
    suscribir(escucha) {
      suscriptores.add(escucha);
      return () => suscriptores.delete(escucha);
    },
    cambiar,
    ampliar: (campo, desde) =>
      cerrado || campo !== 'ventas' || Number.isNaN(desde.getTime())
        ? Promise.resolve()
        : cargaDeVentas.ampliar(desde),
    sellar: (sello) => envios.sellar(sello),
    alPerderSello: (escucha) => envios.alPerderSello(escucha),
    async guardado() {
      await null; // lo que se acaba de escribir sale en cuanto se suelta la página
      return salida.guardado();
    },
    async entregado() {
      await null;
      await salida.contestado();
    },
    alCorriente,
    ponerseAlCorriente: () =>
      new Promise((seguir) => {
        const mirar = () => {
          if (cerrado) return;
          if (alCorriente()) seguir();
          else setTimeout(mirar, ENTRE_MIRADAS_MS);
        };
        mirar();
      }),
    empezar: () => salida.empezarTienda(),
    cerrar() {
      if (cerrado) return;
      envios.enviar();
      salida.cerrar();
      cerrado = true;
      dejarConexion();
      dejarEntorno();
      escuchas.cerrar();
      suscriptores.clear();
      cargaDeVentas.cerrar();
    },
  };
}
