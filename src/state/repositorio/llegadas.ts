import type { Coleccion } from '../../base/tipos/tienda.ts';

export type Tocados = ReadonlyMap<Coleccion, ReadonlySet<string>>;

/**
 * Junta lo que trae una misma respuesta de la nube. Llega en un aviso por colección; publicado así, por un
 * momento se vería una venta sin lo que bajó del estante, o un abono sin el ticket que pagó.
 */
export class Llegadas {
  private tocados = new Map<Coleccion, Set<string>>();
  private reloj: ReturnType<typeof setTimeout> | undefined;
  private readonly publicar: (tocados: Tocados) => void;
  private readonly aMedias: () => boolean;

  /** `aMedias`: falta por llegar algo de esa misma respuesta. */
  constructor(publicar: (tocados: Tocados) => void, aMedias: () => boolean) {
    this.publicar = publicar;
    this.aMedias = aMedias;
  }

  anotar(campo: Coleccion, ids: Iterable<string>): void {
    const suyos = this.tocados.get(campo) ?? new Set();
    for (const id of ids) suyos.add(id);
    this.tocados.set(campo, suyos);
    // Los avisos de una respuesta ya esperan con este mismo plazo: este les toca después.
    this.reloj ??= setTimeout(() => this.vaciar(), 0);
  }

  hayPorPublicar(): boolean {
    return this.tocados.size > 0;
  }

  vaciar(): void {
    clearTimeout(this.reloj);
    this.reloj = undefined;
    if (this.tocados.size === 0) return;
    if (this.aMedias()) {
      this.reloj = setTimeout(() => this.vaciar(), 0);
      return;
    }
    const { tocados } = this;
    this.tocados = new Map();
    this.publicar(tocados);
  }
}
