import type { Coleccion } from '../../base/tipos/tienda.ts';
import type { DocumentoEscuchado, Parte, Pregunta } from '../oyente/mensajes.ts';
import type { Oido } from '../oyente/oido.ts';
import type { Documentos } from './documentos.ts';
import { Llegadas, type Tocados } from './llegadas.ts';

export interface Escucha {
  readonly campo: Coleccion;
  /** Ya contestó algo, aunque sea con lo que había guardado aquí. */
  respondio: boolean;
  /** Ya dijo todo lo que hay; `recibida`, además, ya se publicó. */
  completa: boolean;
  recibida: boolean;
  /** Lo que dijo es todo lo que hay: lo sabe la nube, o la copia de esta computadora, que ya lo tuvo completo. */
  cierta: boolean;
  /** Contestó, pero solo con lo que había guardado en esta computadora. */
  sinServidor: boolean;
  /** Los documentos de una respuesta que todavía no llega completa. */
  readonly porMostrar: string[];
  /** La copia que había cuando la nube la mandó completa. */
  copia: string | undefined;
  /** A nombre de quién están los documentos que entrega; cada vez que se pregunta de nuevo, de otro. */
  entrega: object;
  /** Lo que se entregó antes de preguntar de nuevo vale hasta que la nube conteste. */
  anteriores: object[];
  alLlegar(): void;
  cancelar(): void;
}

interface Opciones {
  oido: Oido;
  documentosDe(campo: Coleccion): Documentos;
  /** Esta computadora ya tuvo alguna vez completa esa colección. */
  seConoce(campo: Coleccion): boolean;
  /** Cuál es la copia local de ahora. */
  copia(): string;
  /** No va a llegar más, y se puede seguir con lo que hay. */
  seConforma(): boolean;
  /** Un documento dice con qué lote se escribió, y a qué hora. */
  reconocer(lote: string, hora: number): void;
  /** Llegó algo, junto con todo lo que traía la misma respuesta. */
  alLlegar(tocados: Tocados): void;
  alFallar(error: unknown, insistir: () => void): void;
}

/** Lo que se le escucha a la nube. Cada escucha entrega primero lo que hay en la copia local y después sigue al día. */
export class Escuchas {
  private readonly opciones: Opciones;
  private readonly abiertas = new Set<Escucha>();
  readonly llegadas: Llegadas;
  huboContacto = false;
  private cerrada = false;

  constructor(opciones: Opciones) {
    this.opciones = opciones;
    this.llegadas = new Llegadas(
      (tocados) => this.publicar(tocados),
      () => opciones.oido.aMedias(),
    );
  }

  /** `exigente`: alguien lo espera, y no basta con lo que había en la copia local. */
  abrir(campo: Coleccion, pregunta: Pregunta, alLlegar: () => void, exigente = false): Escucha {
    const escucha: Escucha = {
      campo,
      respondio: false,
      completa: false,
      recibida: false,
      cierta: false,
      sinServidor: false,
      porMostrar: [],
      copia: undefined,
      entrega: {},
      anteriores: [],
      alLlegar,
      cancelar: () => {},
    };
    // Quien espere a que llegue se queda esperando: la tienda ya se cerró.
    if (this.cerrada) return escucha;
    this.abiertas.add(escucha);
    escucha.cancelar = this.opciones.oido.escuchar(
      { ...pregunta, unica: true },
      (parte, deNuevo) => {
        if (deNuevo) {
          escucha.anteriores.push(escucha.entrega);
          escucha.entrega = {};
        }
        this.recibir(escucha, parte, exigente);
      },
      (falla, insistir) => {
        escucha.sinServidor = true;
        this.opciones.alFallar(falla, insistir);
      },
      exigente,
    );
    return escucha;
  }

  /** Al irse el internet, lo que ya contestó la copia local es todo lo que va a haber, aunque no sea todo lo que hay. */
  conformarse(): void {
    for (const escucha of this.abiertas) {
      escucha.completa ||= escucha.respondio;
      this.llegadas.anotar(escucha.campo, []);
    }
  }

  /** Lo que hay aquí es lo último que hay en la nube. */
  alDia(): boolean {
    return [...this.abiertas].every(({ recibida, sinServidor }) => recibida && !sinServidor);
  }

  /** La copia local tiene completa esa colección. */
  enLaCopia(campo: Coleccion): boolean {
    const copia = this.opciones.copia();
    return [...this.abiertas].every((escucha) => escucha.campo !== campo || escucha.copia === copia);
  }

  /** Llegó algo que la pantalla todavía no muestra. */
  hayPorVer(): boolean {
    return this.opciones.oido.hayPorEntregar() || this.llegadas.hayPorPublicar();
  }

  cerrar(): void {
    this.cerrada = true;
    for (const escucha of this.abiertas) escucha.cancelar();
    this.abiertas.clear();
  }

  private recibir(escucha: Escucha, { documentos, deLaNube, esLaUltima }: Parte, exigente: boolean): void {
    const { campo, porMostrar } = escucha;
    for (const documento of documentos) {
      if (this.acomodar(escucha, documento)) porMostrar.push(documento.id);
    }
    if (!esLaUltima) return;
    if (deLaNube && escucha.anteriores.length > 0) this.soltarAnteriores(escucha);
    escucha.respondio = true;
    escucha.sinServidor = !deLaNube;
    if (deLaNube) escucha.copia = this.opciones.copia();
    this.huboContacto ||= deLaNube;
    // Sin copia local, la primera respuesta no pasa por la nube: llega vacía, o con lo poco que ya bajó. Creerle
    // mostraría vacía una tienda que no lo está, o haría un corte sin todas sus ventas.
    escucha.cierta ||= deLaNube || (!exigente && this.opciones.seConoce(campo));
    escucha.completa ||= escucha.cierta || (!exigente && this.opciones.seConforma());
    this.llegadas.anotar(campo, porMostrar.splice(0));
  }

  private soltarAnteriores({ campo, anteriores, porMostrar }: Escucha): void {
    const documentos = this.opciones.documentosDe(campo);
    for (const anterior of anteriores.splice(0)) {
      for (const id of documentos.ids()) if (documentos.soltar(id, anterior)) porMostrar.push(id);
    }
  }

  /** Contesta si hay que mostrarlo: casi todo lo que la nube confirma ya se veía igual. */
  private acomodar(escucha: Escucha, { id, seFue, ...leido }: DocumentoEscuchado): boolean {
    const { campo, entrega } = escucha;
    const documentos = this.opciones.documentosDe(campo);
    let seNota = true;
    if (seFue) documentos.soltar(id, entrega);
    else seNota = documentos.recibir(id, leido, entrega);
    if (leido.lote) this.opciones.reconocer(leido.lote, leido.hora);
    return seNota;
  }

  private publicar(tocados: Tocados): void {
    const primeras = [...this.abiertas].filter((escucha) => escucha.completa && !escucha.recibida);
    for (const escucha of primeras) escucha.recibida = true;
    this.opciones.alLlegar(tocados);
    for (const escucha of primeras) escucha.alLlegar();
  }
}
