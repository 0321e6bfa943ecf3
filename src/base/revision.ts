/** Lo que contesta una regla que revisa antes de escribir: el plan, o qué decir (null: se rechaza callando). */
export type Revision<Plan> = { ok: true; plan: Plan } | { ok: false; motivo: string | null };

export const rechazo = (motivo: string | null): { ok: false; motivo: string | null } => ({
  ok: false,
  motivo,
});
