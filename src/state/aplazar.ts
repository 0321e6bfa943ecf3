type Abrir = () => unknown;

/** Va en el registro, donde nadie lo ve: con miles en un mapa débil, cada limpieza de la memoria los repasa todos. */
const POR_ABRIR = Symbol('por abrir');
type Aplazado = { [POR_ABRIR]?: Readonly<Record<string, Abrir>> };

/** Mientras alguien tenga lo que abrió, los demás reciben lo mismo; después deja de ocupar memoria. */
const abiertos = new WeakMap<object, Record<string, WeakRef<object>>>();
const accesores = new Map<string, PropertyDescriptor>();

/**
 * Le pone a un registro campos que se abren cuando alguien los lee: de miles de clientes, el historial de casi
 * ninguno se consulta. Para quien los lee, los copia o los compara son campos como cualquiera.
 */
export function aplazar(registro: object, campos: Readonly<Record<string, Abrir>>): void {
  Object.defineProperty(registro, POR_ABRIR, { value: campos, writable: true, configurable: true });
  for (const campo in campos) Object.defineProperty(registro, campo, accesorDe(campo));
}

/** Una copia del registro con esos campos de más, que tampoco se abren hasta que alguien los lee. */
export function copiarCon<R extends object, C extends object>(
  registro: R,
  campos: { [K in keyof C]: () => C[K] },
): R & C {
  const copia: Record<string, unknown> = {};
  const aplazados: Record<string, Abrir> = {};
  const deAntes = (registro as Aplazado)[POR_ABRIR];
  for (const campo in registro) {
    if (deAntes && campo in deAntes) aplazados[campo] = () => registro[campo];
    else copia[campo] = registro[campo];
  }
  aplazar(copia, { ...aplazados, ...campos });
  return copia as R & C;
}

/** El mismo para todos los registros: con uno propio, cada registro sería de una clase distinta y todo, más lento. */
function accesorDe(campo: string): PropertyDescriptor {
  let accesor = accesores.get(campo);
  if (accesor) return accesor;
  const fijar = (registro: object, value: unknown) =>
    Object.defineProperty(registro, campo, { value, writable: true, enumerable: true, configurable: true });
  accesor = {
    enumerable: true,
    configurable: true,
    get(this: object) {
      const abierto = abiertos.get(this)?.[campo]?.deref();
      if (abierto) return abierto;
      const valor = (this as Aplazado)[POR_ABRIR]?.[campo]?.();
      if (typeof valor !== 'object' || valor === null) fijar(this, valor);
      else abiertos.set(this, { ...abiertos.get(this), [campo]: new WeakRef(valor) });
      return valor;
    },
    set(this: object, valor: unknown) {
      fijar(this, valor);
    },
  };
  accesores.set(campo, accesor);
  return accesor;
}
