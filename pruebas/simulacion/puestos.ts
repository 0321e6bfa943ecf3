import type { Coleccion, DatosTienda } from '../../src/base/tipos/tienda.ts';
import { iguales } from '../../src/state/repositorio/iguales.ts';

/** Lo que no se suma: un precio, un límite, si algo sigue ahí. */
type Puestos = Map<string, unknown>;

type Lector = {
  [C in Coleccion]?: (valor: DatosTienda[C], poner: (cosa: string, valor: unknown) => void) => void;
};

const LECTORES: Lector = {
  productos(lista, poner) {
    for (const p of lista) {
      poner(`precio de ${p.id}`, p.precio);
      poner(`nombre de ${p.id}`, p.nombre);
    }
  },
  clientes(lista, poner) {
    for (const c of lista) poner(`límite de ${c.id}`, c.limite);
  },
  proveedores(lista, poner) {
    for (const p of lista) poner(`proveedor ${p.id}`, p.nombre);
  },
  categorias(lista, poner) {
    for (const c of lista) poner(`categoría ${c.id}`, c.nombre);
  },
  gastos(lista, poner) {
    for (const g of lista) poner(`${g.id} sigue activo`, g.activo);
  },
  ingresos(lista, poner) {
    for (const i of lista) poner(`${i.id} sigue activo`, i.activo);
  },
  promociones(lista, poner) {
    for (const p of lista) poner(`promoción ${p.id}`, p.pausada);
  },
  cortes(lista, poner) {
    for (const c of lista) poner(`contado en ${c.id}`, c.contado);
  },
  cifrasPrevias(lista, poner) {
    for (const c of lista) poner(`vendido antes, el ${c.fecha}`, c.vendido);
  },
  config(config, poner) {
    poner('fondo de siempre', config.caja.fondoBase);
  },
};

function leer<C extends Coleccion>(coleccion: C, valor: DatosTienda[C]): Puestos {
  const puestos: Puestos = new Map();
  LECTORES[coleccion]?.(valor, (cosa, cual) => puestos.set(cosa, cual));
  if (Array.isArray(valor)) for (const { id } of valor) puestos.set(`${coleccion} ${id}`, true);
  return puestos;
}

/** De lo que varias computadoras pusieron queda lo último de alguna, nunca lo de antes; y nada se pierde. */
export class LoPuesto {
  private readonly deCadaUna = new Map<string, Map<string, unknown>>();

  anotar<C extends Coleccion>(
    quien: string,
    coleccion: C,
    antes: DatosTienda[C],
    despues: DatosTienda[C],
  ): void {
    const [previos, nuevos] = [leer(coleccion, antes), leer(coleccion, despues)];
    for (const cosa of new Set([...previos.keys(), ...nuevos.keys()])) {
      const valor = nuevos.get(cosa);
      if (iguales(previos.get(cosa), valor)) continue;
      const puestos = this.deCadaUna.get(cosa) ?? new Map<string, unknown>();
      this.deCadaUna.set(cosa, puestos.set(quien, valor));
    }
  }

  /** Lo que se perdió por el camino. */
  revisar(datos: DatosTienda): string[] {
    const hay: Puestos = new Map();
    for (const coleccion of Object.keys(datos) as Coleccion[])
      for (const [cosa, valor] of leer(coleccion, datos[coleccion])) hay.set(cosa, valor);
    const perdidos = [...this.deCadaUna].flatMap(([cosa, puestos]) => {
      const valores = [...puestos.values()];
      if (valores.some((valor) => iguales(valor, hay.get(cosa)))) return [];
      return [`${cosa}: se puso ${valores.map((v) => JSON.stringify(v)).join(' o ')} y es ${hay.get(cosa)}`];
    });
    this.olvidar();
    return perdidos;
  }

  /** Lo que la nube no aceptó. */
  olvidarLista(coleccion: Coleccion): void {
    for (const cosa of this.deCadaUna.keys())
      if (cosa.startsWith(`${coleccion} `)) this.deCadaUna.delete(cosa);
  }

  /** Lo de antes ya no cuenta: se restauró una copia. */
  olvidar(): void {
    this.deCadaUna.clear();
  }
}
