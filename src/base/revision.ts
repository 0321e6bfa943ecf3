/** Por qué no se hace; null: se rechaza callando, porque falta un dato que la pantalla ya pide. */
export type Rechazo<Motivo = string | null> = { ok: false; motivo: Motivo };

/** Lo que contesta una regla que revisa antes de escribir. */
export type Revision<Plan> = { ok: true; plan: Plan } | Rechazo;

export const rechazo = (motivo: string | null): Rechazo => ({ ok: false, motivo });
