import { iguales } from '../../src/base/iguales.ts';
import type { Coleccion, DatosTienda } from '../../src/base/tipos/tienda.ts';

/** Lo que no se suma: un precio, un límite, si algo sigue ahí. */
type Puestos = Map<string, unknown>;

type Lector = { [C in Coleccion]?: (registro: Registro<C>) => Record<string, unknown> };
type Registro<C extends Coleccion> = DatosTienda[C] extends readonly (infer R)[] ? R : never;

const LECTORES: Lector = {
  productos: ({ precio, nombre }) => ({ precio, nombre }),
  clientes: ({ limite }) => ({ limite }),
  proveedores: ({ nombre }) => ({ nombre }),
  categorias: ({ nombre }) => ({ nombre }),
  gastos: ({ activo }) => ({ activo }),
  ingresos: ({ activo }) => ({ activo }),
  promociones: ({ pausada }) => ({ pausada }),
  cortes: ({ contado }) => ({ contado }),
  cifrasPrevias: ({ vendido }) => ({ vendido }),
};

function leer<C extends Coleccion>(coleccion: C, valor: DatosTienda[C]): Puestos {
  const puestos: Puestos = new Map();
  if (coleccion === 'config') puestos.set('config: fondo', (valor as DatosTienda['config']).caja.fondoBase);
  if (!Array.isArray(valor)) return puestos;
  for (const registro of valor) {
    puestos.set(`${coleccion} ${registro.id}: está`, true);
    for (const [cosa, cual] of Object.entries(LECTORES[coleccion]?.(registro) ?? {}))
      puestos.set(`${coleccion} ${registro.id}: ${cosa}`, cual);
  }
  return puestos;
}

/** De lo que varias computadoras pusieron queda lo último de alguna, nunca lo de antes; y nada se pierde. */
export class LoPuesto {
  private readonly deCadaUna = new Map<string, Map<string, unknown>>();
  private readonly inciertas = new Set<string>();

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
      if (this.inciertas.has(cosa)) return [];
      const valores = [...puestos.values()];
      if (valores.some((valor) => iguales(valor, hay.get(cosa)))) return [];
      return [`${cosa}: se puso ${valores.map((v) => JSON.stringify(v)).join(' o ')} y es ${hay.get(cosa)}`];
    });
    this.deCadaUna.clear();
    this.inciertas.clear();
    return perdidos;
  }

  /** Se le fue la luz: no se sabe qué alcanzó a guardar. */
  olvidarDe(quien: string): void {
    for (const [cosa, puestos] of this.deCadaUna) if (puestos.has(quien)) this.inciertas.add(cosa);
  }

  /** Ya no cuenta: otra computadora se adelantó, la nube no lo aceptó o se restauró una copia. */
  olvidar(coleccion = '', id = ''): void {
    const cual = id ? `${coleccion} ${id}:` : coleccion;
    for (const cosa of this.deCadaUna.keys()) if (cosa.startsWith(cual)) this.deCadaUna.delete(cosa);
  }
}
