declare const clase: unique symbol;
/** Opcional: lo escrito en el código y lo ya guardado valen sin convertirse, y uno de otra clase no compila. */
type DeClase<Clase extends string> = { readonly [clase]?: Clase };

/** Pesos con dos decimales. Para sumar se pasan a centavos (`dinero.ts`). */
export type Pesos = number & DeClase<'pesos'>;
/** Entero de centavos. Los nombres que lo guardan terminan en `C`. */
export type Centavos = number & DeClase<'centavos'>;
/** Cantidad en la unidad base del producto, con tres decimales a lo más. */
export type Cantidad = number & DeClase<'cantidad'>;
/** El id de un registro: el de un cliente no sirve donde va el de un producto. */
export type IdDe<Registro extends string> = string & DeClase<Registro>;
/** Lo ya leído, o como alguien lo escribió. */
export type Escrito<Numero extends number> = Numero | string | null | undefined;
/** Instante en milisegundos. */
export type Milisegundos = number;
export type Porcentaje = number;

export type { ClaveDia } from '../fechas.ts';

export type UnidadBase = 'pieza' | 'kilo' | 'litro' | 'metro';

/** Quién hizo algo: los dos campos con que las acciones firman lo que escriben. */
export interface Firma {
  empleado: string;
  empleadoId?: IdDe<'acceso'> | null;
}
