import type { Coleccion } from '../../base/tipos/tienda.ts';
import { REGLAS_FUSION } from '../documento/colecciones.datos.ts';
import { enPartes, operacionDeDocumento } from '../documento/operaciones.ts';
import type { Escritura } from './diario.ts';
import { type Documentos, quedoAMedias } from './documentos.ts';
import { type EnCamino, porMandar, sinContestar } from './enCamino.ts';
import type { Entrega } from './entrega.ts';
import type { Tocados } from './llegadas.ts';
import { esDeLaTienda, type Salida, type Seguimiento } from './salida.ts';
import type { EscrituraRechazada, SelloPerdido } from './tipos.ts';

/** Cada documento usa a lo más dos escrituras y la nube acepta unas quinientas por lote. */
const DOCUMENTOS_POR_LOTE = 200;
/** Lo que tarda de más un documento en volver, antes de preguntar por él. */
const REZAGO_MS = 5_000;
/** Más taparían lo que se está vendiendo: de una importación pueden tardar miles. */
const PREGUNTAS_A_LA_VEZ = 10;

type Valor = Record<string, unknown>;

interface Opciones {
  salida: Salida;
  colecciones: ReadonlyMap<Coleccion, Documentos>;
  /** Con la tienda abriendo, cerrada o detenida por un error, lo que se cambie no queda. */
  seEscribe(): boolean;
  /** Alguna escucha lo va a traer de regreso. */
  seEspera(campo: Coleccion, valor: Valor | undefined): boolean;
  refrescar(tocados: Tocados): void;
  /** Sin esperar a lo que esté llegando. */
  refrescarYa(tocados: Tocados): void;
  rechazadas(rechazadas: readonly EscrituraRechazada[], de: EnCamino): void;
}

interface PorAnunciar {
  /** Lo primero lo hizo otra caja; lo demás no vale sin ello. */
  perdidos: readonly SelloPerdido[];
  lotes: readonly EnCamino[];
}

/** Junta lo que se cambia de corrido, lo manda y lo dibuja encima de lo recibido hasta que vuelve de la nube. */
export class Envios implements Seguimiento {
  private readonly opciones: Opciones;
  /** Lo cambiado que todavía no se envía, con lo que había antes del primer cambio. */
  private readonly porEnviar = new Map<string, { campo: Coleccion; id: string; base: Valor | undefined }>();
  private readonly sellos = new Set<string>();
  private readonly escuchas = new Set<(perdido: SelloPerdido) => void>();
  /** Lo rezagado se busca de un lote a la vez: mientras le toca, los demás van volviendo solos. */
  private busqueda: Promise<void> = Promise.resolve();
  /** Otra caja se adelantó, y falta decirlo. Hasta entonces el diario lo recuerda. */
  private readonly porAnunciar = new Set<PorAnunciar>();

  constructor(opciones: Opciones) {
    this.opciones = opciones;
    opciones.salida.seguir(this);
  }

  /** Dibuja lo que no había llegado a la nube la vez anterior. */
  recordar(): Tocados {
    return this.dibujarJuntos(this.opciones.salida.enCamino());
  }

  hayEnCamino(): boolean {
    return this.porEnviar.size > 0 || this.opciones.salida.enCamino().length > 0;
  }

  encolar(campo: Coleccion, id: string, valor: Valor | undefined, antes: Valor | undefined): void {
    this.documentos(campo).poner(id, valor);
    const clave = `${campo}/${id}`;
    if (this.porEnviar.has(clave)) return;
    this.enviarAlTerminar();
    this.porEnviar.set(clave, { campo, id, base: antes });
  }

  sellar(sello: string): void {
    this.enviarAlTerminar();
    this.sellos.add(sello);
  }

  private enviarAlTerminar(): void {
    if (this.porEnviar.size + this.sellos.size === 0) queueMicrotask(() => this.enviar());
  }

  alPerderSello(escucha: (perdido: SelloPerdido) => void): () => void {
    this.escuchas.add(escucha);
    // Cuando ya escuchen todos los que van a escuchar.
    queueMicrotask(() => this.anunciarLoQueSeVe());
    return () => void this.escuchas.delete(escucha);
  }

  enviar(): void {
    const cambios = [...this.porEnviar.values()];
    const sellos = [...this.sellos];
    this.porEnviar.clear();
    this.sellos.clear();
    if (cambios.length === 0) return;
    const juntas: Escritura[] = [];
    const aparte: Escritura[] = [];
    const iguales: typeof cambios = [];
    for (const cambio of cambios) {
      const { campo, id, base } = cambio;
      const documentos = this.documentos(campo);
      const valor = documentos.visible(id);
      const enLaNube = documentos.retratar(id)?.valor;
      const operacion = operacionDeDocumento(REGLAS_FUSION[campo], base, valor, enLaNube);
      if (!operacion) {
        documentos.quitarDeEncima(id);
        iguales.push(cambio);
        continue;
      }
      const [primera, ...demas] = enPartes(operacion).map((parte): Escritura => {
        const orden = documentos.ordenes.get(id) ?? 0;
        const queda = sellos.length > 0 && valor ? { valor } : {};
        return { campo, id, operacion: parte, orden, nuevo: !base, ...queda };
      });
      if (primera) juntas.push(primera);
      aparte.push(...demas);
    }
    // Para la nube no cambia nada: se ve otra vez como está allá.
    if (iguales.length > 0) this.opciones.refrescar(tocadosPor(iguales));
    const lotes = [...enGrupos(juntas, DOCUMENTOS_POR_LOTE), ...enGrupos(aparte, 1)];
    if (lotes.length === 0) return;
    // Tampoco vale hacerlo otra vez aquí mismo, aunque lo primero siga sin salir.
    const yaPerdidos = this.lotesPorAnunciar();
    const enCamino = this.opciones.salida.enCamino().filter((lote) => !yaPerdidos.has(lote));
    const repetido = sellos.find((sello) => enCamino.some((lote) => lote.sellos.includes(sello)));
    if (repetido !== undefined) {
      for (const { campo, id } of cambios) this.documentos(campo).quitarDeEncima(id);
      this.opciones.refrescarYa(tocadosPor(cambios));
      this.anotarPerdidos([perdidoDe(repetido, lotes.flat())], []);
      return;
    }
    const conSellos = lotes.map((escrituras, i) => ({ escrituras, sellos: i === 0 ? sellos : [] }));
    const cosas = new Set(sellos.map(cosaDe));
    const deLoMismo = enCamino.filter(
      (lote) =>
        sinContestar(lote) &&
        (lote.sellos.some((sello) => cosas.has(cosaDe(sello))) ||
          lote.escrituras.some(({ id, nuevo }) => nuevo && cosas.has(id))),
    );
    const claves = deLoMismo.map(({ clave }) => clave);
    for (const lote of this.opciones.salida.mandar(conSellos, claves)) this.dibujar(lote);
    // Lo que otra caja hizo pudo llegar sin publicarse todavía: se cambió lo que se veía, no lo último.
    const atrasados = cambios.filter(({ campo, id, base }) =>
      this.documentos(campo).seVeiaAtrasado(id, base),
    );
    for (const { campo, id } of atrasados) this.documentos(campo).dibujar(id);
    if (atrasados.length > 0) this.opciones.refrescar(tocadosPor(atrasados));
  }

  /** Un documento dice con qué lote se escribió: si es de aquí, llegó, aunque la respuesta se haya perdido. */
  reconocer(clave: string, hora: number): void {
    const lote = this.opciones.salida.buscar(clave);
    if (!lote || lote.hora !== null) return;
    lote.hora = hora;
    this.revisar([lote]);
  }

  alContestar(lote: EnCamino, entregas: readonly Entrega[]): void {
    const rechazadas = entregas.flatMap((entrega) => {
      if (entrega.que !== 'rechazada') return [];
      return entrega.escrituras
        .filter((una) => !una.rechazada)
        .map((una) => {
          una.rechazada = true;
          this.documentos(una.campo).quitarDeEncima(una.id, lote);
          return { ...una, error: entrega.error };
        });
    });
    this.revisar([lote]);
    for (const { campo, id } of lote.escrituras) {
      const documentos = this.documentos(campo);
      if (!this.opciones.seEspera(campo as Coleccion, documentos.visible(id)))
        documentos.quitarDeEncima(id, lote);
    }
    if (rechazadas.length > 0) {
      this.opciones.rechazadas(rechazadas as EscrituraRechazada[], lote);
      this.opciones.salida.reescribir(lote);
    }
    this.tacharLoQueVolvio();
    if (this.faltaVolver(lote)) this.esperarRezagados(lote, REZAGO_MS);
  }

  alPerder(sello: string, lotes: readonly EnCamino[]): void {
    const escrituras = lotes.flatMap((lote) => lote.escrituras);
    for (const lote of lotes) {
      for (const { campo, id } of lote.escrituras) this.documentos(campo).quitarDeEncima(id, lote);
    }
    // Quien siga con lo mismo tiene que partir de como quedó.
    this.opciones.refrescarYa(tocadosPor(escrituras));
    const perdidos = lotes
      .filter(({ sellos }) => sellos.length > 0)
      .map((primero) => {
        const suyos = lotes.filter(
          (lote) => lote === primero || (lote.sellos.length === 0 && lote.con?.includes(primero.clave)),
        );
        const cual = primero === lotes[0] ? sello : (primero.sellos[0] as string);
        return perdidoDe(
          cual,
          suyos.flatMap((lote) => lote.escrituras),
        );
      });
    // Juntos: si el diario olvidara el primero antes que los demás, tras un apagón estos saldrían sin él y valdrían.
    this.anotarPerdidos(perdidos, lotes);
  }

  alFormarse(lotes: readonly EnCamino[]): void {
    this.enviar(); // lo que falta enviar todavía no está encima de nada
    for (const lote of lotes) {
      for (const { campo, id } of lote.escrituras.filter(esDeLaTienda))
        this.documentos(campo).quitarDeEncima(id, lote);
    }
    this.opciones.refrescar(this.dibujarJuntos(lotes));
  }

  /** Entre lo que llegó puede venir lo que se esperaba. */
  alLlegar(): void {
    this.anunciarLoQueSeVe();
    this.tacharLoQueVolvio();
  }

  /** Lo que la nube ya devolvió se puede olvidar: la copia local lo tiene. */
  private tacharLoQueVolvio(): void {
    const { salida } = this.opciones;
    const sinAnunciar = this.lotesPorAnunciar();
    const vueltos = salida
      .enCamino()
      .filter((lote) => !sinContestar(lote) && !sinAnunciar.has(lote) && !this.faltaVolver(lote));
    if (vueltos.length > 0) salida.tachar(vueltos);
  }

  private esperarRezagados(lote: EnCamino, ms: number): void {
    setTimeout(() => {
      this.busqueda = this.busqueda.then(() => this.buscarRezagados(lote));
    }, ms);
  }

  /**
   * Nadie devuelve lo que otra computadora borró enseguida, ni una venta tan vieja que, ya pagada, no se escucha:
   * esperarlos los dejaría en el diario para siempre.
   */
  private async buscarRezagados(lote: EnCamino): Promise<void> {
    const { salida, refrescar, seEspera } = this.opciones;
    // Con mucho por salir la nube contesta antes de devolver: todavía no es que falten.
    if (salida.enCamino().some(porMandar)) {
      this.esperarRezagados(lote, REZAGO_MS);
      return;
    }
    let seSupo = true;
    for (const grupo of enGrupos(lote.escrituras, PREGUNTAS_A_LA_VEZ)) {
      const faltan = grupo.filter(({ campo, id }) => this.documentos(campo).tieneEncima(id, lote));
      if (salida.cerrada) return;
      const enLaNube = await Promise.all(faltan.map(({ campo, id }) => salida.leer(campo, id)));
      seSupo &&= !enLaNube.includes(undefined);
      const noVuelven = faltan.filter(({ campo, id }, i) => {
        const documentos = this.documentos(campo);
        const [visible, guardado] = [documentos.visible(id), enLaNube[i]];
        if (guardado === null || (documentos.completa && !visible)) return true;
        if (!guardado) return false;
        // Aquí pudo quedar como se vendió, y otra computadora ya la cobró.
        return (
          quedoAMedias(campo as Coleccion, guardado) ||
          !seEspera(campo as Coleccion, { ...visible, fiado: guardado.fiado })
        );
      });
      if (noVuelven.length === 0) continue;
      for (const { campo, id } of noVuelven) this.documentos(campo).quitarDeEncima(id, lote);
      refrescar(tocadosPor(noVuelven));
    }
    this.tacharLoQueVolvio();
    if (this.faltaVolver(lote)) this.esperarRezagados(lote, seSupo ? 6 * REZAGO_MS : REZAGO_MS);
  }

  private anotarPerdidos(perdidos: readonly SelloPerdido[], lotes: readonly EnCamino[]): void {
    const este = { perdidos, lotes };
    this.porAnunciar.add(este);
    this.anunciarLoQueSeVe();
    if (this.porAnunciar.has(este)) this.esperarALaOtra(este);
  }

  private lotesPorAnunciar(): ReadonlySet<EnCamino> {
    return new Set([...this.porAnunciar].flatMap(({ lotes }) => lotes));
  }

  /** Quien se entera puede tener algo que agregarle a lo que hizo la otra caja: primero tiene que haber llegado. */
  private anunciarLoQueSeVe(): void {
    for (const este of this.porAnunciar) if (!this.loQueFaltaVer(este)) this.anunciar(este);
  }

  private loQueFaltaVer({ perdidos: [primero] }: PorAnunciar) {
    return primero?.escrituras.find(
      ({ campo, id, valor }) =>
        valor &&
        id === cosaDe(primero.sello) &&
        this.opciones.seEspera(campo, valor) &&
        !this.documentos(campo).visible(id),
    );
  }

  /** Lo que hizo la otra pudo irse antes de llegar aquí, como al restaurar una copia. */
  private esperarALaOtra(este: PorAnunciar): void {
    const { salida } = this.opciones;
    setTimeout(async () => {
      if (salida.cerrada || !this.porAnunciar.has(este)) return;
      const falta = this.loQueFaltaVer(este);
      if (!falta || (await salida.leer(falta.campo, falta.id)) === null) this.anunciar(este);
      if (this.porAnunciar.has(este)) this.esperarALaOtra(este);
    }, REZAGO_MS);
  }

  private anunciar(este: PorAnunciar): void {
    const hayAQuien = this.escuchas.size > 0 && this.opciones.seEscribe();
    if (!hayAQuien || !this.porAnunciar.delete(este)) return;
    // Lo de la otra pudo llegar sin publicarse todavía: quien se entera no hallaría a qué agregarle lo suyo.
    this.opciones.refrescarYa(tocadosPor(este.perdidos.flatMap(({ escrituras }) => escrituras)));
    for (const perdido of este.perdidos) {
      for (const escucha of this.escuchas) {
        try {
          escucha(perdido);
        } catch (error) {
          console.error('[diario] alguien no pudo enterarse de que otra caja se adelantó:', error);
        }
      }
    }
    // Junto con lo que hayan escrito por ello: un apagón no los hace enterarse dos veces.
    queueMicrotask(() => this.opciones.salida.tachar(este.lotes));
  }

  revisar(lotes: readonly EnCamino[]): void {
    const tocados = tocadosPor(lotes.flatMap((lote) => lote.escrituras.filter(esDeLaTienda)));
    for (const [campo, ids] of tocados) for (const id of ids) this.documentos(campo).revisar(id);
    this.opciones.refrescar(tocados);
  }

  /** Cada registro, con todo lo suyo ya puesto: lo primero que se le hizo no es como quedó. */
  private dibujarJuntos(lotes: readonly EnCamino[]): Tocados {
    for (const lote of lotes) this.dibujar(lote);
    const escrituras = lotes.flatMap((lote) => lote.escrituras.filter(esDeLaTienda));
    for (const { campo, id } of escrituras) this.documentos(campo).dibujar(id);
    return tocadosPor(escrituras);
  }

  private dibujar(lote: EnCamino): void {
    for (const { campo, id, operacion, orden, nuevo = false, rechazada } of lote.escrituras) {
      if (orden === undefined || rechazada) continue;
      const documentos = this.documentos(campo);
      // Lo que se borró ya no tiene lugar, y pudo volver a ponerse.
      if (operacion.tipo !== 'borrar' && !documentos.ordenes.has(id)) documentos.ordenes.set(id, orden);
      documentos.encimar(id, { operacion, nuevo, lote });
    }
  }

  private faltaVolver(lote: EnCamino): boolean {
    return lote.escrituras.some(({ campo, id }) => this.documentos(campo).tieneEncima(id, lote));
  }

  private documentos(campo: string): Documentos {
    return this.opciones.colecciones.get(campo as Coleccion) as Documentos;
  }
}

const enGrupos = <T>(lista: readonly T[], cuantos: number): T[][] =>
  Array.from({ length: Math.ceil(lista.length / cuantos) }, (_, i) =>
    lista.slice(i * cuantos, (i + 1) * cuantos),
  );

function tocadosPor(escrituras: readonly { campo: string; id: string }[]): Tocados {
  const tocados = new Map<Coleccion, Set<string>>();
  for (const { campo, id } of escrituras) {
    tocados.set(campo as Coleccion, (tocados.get(campo as Coleccion) ?? new Set()).add(id));
  }
  return tocados;
}

/** De "apartado:ic_1:4", el id de lo apartado. */
const cosaDe = (sello: string): string | undefined => sello.split(':')[1];

const perdidoDe = (sello: string, escrituras: readonly Escritura[]): SelloPerdido => ({
  sello,
  escrituras: escrituras.map(({ campo, id, valor }) => ({ campo: campo as Coleccion, id, valor })),
});
