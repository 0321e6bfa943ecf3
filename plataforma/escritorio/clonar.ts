/**
 * Lo que cruza entre la página y el anfitrión viaja como texto y llega como copia, con los mismos
 * tipos que conserva Electron: undefined, fechas, mapas, bytes, errores…
 */
const NO_SE_PUEDE = 'An object could not be cloned.';

/** Un valor que JSON no sabe decir: `$` es su tipo y `v` su contenido. */
type Ficha = { $: string; v?: unknown; n?: string };

export function codificar(valor: unknown): string {
  return JSON.stringify(aplanar(valor, new Set()));
}

export function decodificar(texto: string): unknown {
  return levantar(JSON.parse(texto));
}

function aplanar(valor: unknown, arriba: Set<object>): unknown {
  switch (typeof valor) {
    case 'string':
    case 'boolean':
      return valor;
    case 'number':
      return Number.isFinite(valor) && !Object.is(valor, -0)
        ? valor
        : ficha('numero', Object.is(valor, -0) ? '-0' : String(valor));
    case 'undefined':
      return ficha('nada');
    case 'bigint':
      return ficha('entero', String(valor));
    case 'object':
      break;
    default:
      throw new Error(NO_SE_PUEDE);
  }
  if (valor === null) return null;
  if (valor instanceof Promise || arriba.has(valor)) throw new Error(NO_SE_PUEDE);
  arriba.add(valor);
  const plano = aplanarObjeto(valor, (v) => aplanar(v, arriba));
  arriba.delete(valor);
  return plano;
}

function aplanarObjeto(valor: object, dentro: (v: unknown) => unknown): unknown {
  if (Array.isArray(valor)) return Array.from(valor, dentro);
  if (valor instanceof Date) return ficha('fecha', dentro(valor.getTime()));
  if (valor instanceof Map) return ficha('mapa', dentro([...valor]));
  if (valor instanceof Set) return ficha('conjunto', dentro([...valor]));
  if (valor instanceof Error) return ficha('error', [valor.name, valor.message, valor.stack ?? '']);
  if (valor instanceof ArrayBuffer) return ficha('bytes', aBase64(new Uint8Array(valor)), 'ArrayBuffer');
  if (ArrayBuffer.isView(valor)) {
    // Un Buffer de Node llega a la página como lo que es: un arreglo de bytes.
    const tipo = Object.prototype.toString.call(valor).slice(8, -1);
    return ficha('bytes', aBase64(new Uint8Array(valor.buffer, valor.byteOffset, valor.byteLength)), tipo);
  }
  const plano = Object.fromEntries(Object.entries(valor).map(([clave, v]) => [clave, dentro(v)]));
  return '$' in plano ? ficha('objeto', plano) : plano;
}

const ficha = ($: string, v?: unknown, n?: string): Ficha => ({ $, v, n });

function levantar(plano: unknown): unknown {
  if (plano === null || typeof plano !== 'object') return plano;
  if (Array.isArray(plano)) return plano.map(levantar);
  if (!('$' in plano)) return levantarCampos(plano);
  const { $, v, n } = plano as Ficha;
  switch ($) {
    case 'numero':
      return Number(v);
    case 'entero':
      return BigInt(v as string);
    case 'fecha':
      return new Date(levantar(v) as number);
    case 'mapa':
      return new Map(levantar(v) as [unknown, unknown][]);
    case 'conjunto':
      return new Set(levantar(v) as unknown[]);
    case 'bytes':
      return levantarBytes(v as string, n as string);
    case 'error': {
      const [name, message, stack] = v as [string, string, string];
      return Object.assign(new Error(message), { name, stack });
    }
    case 'objeto':
      return levantarCampos(v as object);
    default:
      return undefined;
  }
}

const levantarCampos = (plano: object) =>
  Object.fromEntries(Object.entries(plano).map(([clave, v]) => [clave, levantar(v)]));

function levantarBytes(texto: string, tipo: string): unknown {
  const crudo = atob(texto);
  const { buffer } = Uint8Array.from(crudo, (letra) => letra.charCodeAt(0));
  if (tipo === 'ArrayBuffer') return buffer;
  const Vista = (globalThis as unknown as Record<string, new (b: ArrayBuffer) => unknown>)[tipo];
  return Vista ? new Vista(buffer) : undefined;
}

/** El navegador ya trae cómo, y sin detener la página; Node 20 todavía no. */
function aBase64(bytes: Uint8Array & { toBase64?(): string }): string {
  if (bytes.toBase64) return bytes.toBase64();
  // De un jalón no caben todos los argumentos.
  let crudo = '';
  for (let i = 0; i < bytes.length; i += 8192) crudo += String.fromCharCode(...bytes.subarray(i, i + 8192));
  return btoa(crudo);
}
