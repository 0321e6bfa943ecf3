import type { DatosTienda } from '../../src/base/tipos/tienda.ts';
import { iguales } from '../../src/state/repositorio/iguales.ts';

/**
 * Lo que no se suma: un precio, un límite, si algo sigue ahí. De lo que varias computadoras pusieron queda lo
 * último de alguna; nunca lo de antes.
 */
type Puestos = Map<string, unknown>;

function puestosDe(datos: DatosTienda): Puestos {
  const puestos: Puestos = new Map();
  for (const p of datos.productos) {
    puestos.set(`precio de ${p.id}`, p.precio);
    puestos.set(`nombre de ${p.id}`, p.nombre);
  }
  for (const c of datos.clientes) puestos.set(`límite de ${c.id}`, c.limite);
  for (const p of datos.proveedores) puestos.set(`proveedor ${p.id}`, p.nombre);
  for (const g of [...datos.gastos, ...datos.ingresos]) puestos.set(`${g.id} sigue activo`, g.activo);
  for (const p of datos.promociones) puestos.set(`promoción ${p.id}`, p.pausada);
  for (const c of datos.cortes) puestos.set(`contado en ${c.id}`, c.contado);
  puestos.set('fondo de siempre', datos.config.caja.fondoBase);
  return puestos;
}

/** Lo último que puso cada computadora desde la última vez que se revisó. */
export class LoPuesto {
  private readonly deCadaUna = new Map<string, Map<string, unknown>>();

  anotar(quien: string, antes: DatosTienda, despues: DatosTienda): void {
    const [previos, nuevos] = [puestosDe(antes), puestosDe(despues)];
    for (const cosa of new Set([...previos.keys(), ...nuevos.keys()])) {
      const valor = nuevos.get(cosa);
      if (iguales(previos.get(cosa), valor)) continue;
      const puestos = this.deCadaUna.get(cosa) ?? new Map<string, unknown>();
      this.deCadaUna.set(cosa, puestos.set(quien, valor));
    }
  }

  /** Lo que se perdió por el camino. */
  revisar(datos: DatosTienda): string[] {
    const hay = puestosDe(datos);
    const perdidos = [...this.deCadaUna].flatMap(([cosa, puestos]) => {
      const valores = [...puestos.values()];
      if (valores.some((valor) => iguales(valor, hay.get(cosa)))) return [];
      return [`${cosa}: se puso ${valores.map((v) => JSON.stringify(v)).join(' o ')} y es ${hay.get(cosa)}`];
    });
    this.deCadaUna.clear();
    return perdidos;
  }
}
