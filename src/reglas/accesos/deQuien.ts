import type { Corte } from '../../base/tipos/caja.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';

export interface Persona {
  id: string;
  nombre: string;
}

interface Firmado {
  empleadoId?: IdDe<'acceso'> | null;
  empleado?: string | null;
}

/** Con el que se firma mientras nadie tiene contraseña: no es de ningún acceso, y solo el nombre dice quién fue. */
export const ID_SIN_ACCESOS = 'encargado';

const idDe = ({ empleadoId }: Firmado): string | null =>
  empleadoId && empleadoId !== ID_SIN_ACCESOS ? empleadoId : null;

/** Manda el id; los registros de antes de que hubiera accesos solo tienen el nombre. */
export const esDe = (registro: Firmado | null | undefined, { id, nombre }: Persona): boolean => {
  if (!registro) return false;
  const suyo = idDe(registro);
  return suyo ? suyo === id : registro.empleado === nombre;
};

/** Un corte es de quien lo cerró, aunque otra persona haya abierto la caja. */
export const firmaDelCierre = (corte: Corte): Firmado =>
  corte.cerroId ? { empleadoId: corte.cerroId, empleado: corte.cerroNombre } : corte;

export const corteEsDe = (corte: Corte, persona: Persona): boolean => esDe(firmaDelCierre(corte), persona);

/** Reparte los registros entre las personas en una sola pasada. */
export function repartir<R, P extends Persona>(
  registros: readonly R[],
  personas: readonly P[],
  firmaDe: (registro: R) => Firmado,
  dar: (persona: P, registro: R) => void,
): void {
  const porId = new Map(personas.map((persona) => [persona.id, [persona]]));
  // Dos personas pueden llamarse igual.
  const porNombre = new Map<string, P[]>();
  for (const persona of personas)
    porNombre.set(persona.nombre, [...(porNombre.get(persona.nombre) ?? []), persona]);
  for (const registro of registros) {
    const firma = firmaDe(registro);
    const id = idDe(firma);
    const suyas = id ? porId.get(id) : porNombre.get(firma.empleado ?? '');
    for (const persona of suyas ?? []) dar(persona, registro);
  }
}
