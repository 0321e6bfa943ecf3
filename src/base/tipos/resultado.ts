/** Lo que contesta una petición: los datos con `ok` verdadero, o un código con el que decidir qué decir. */
export type Resultado<Datos = unknown, Codigo extends string = string, Detalle = unknown> =
  ({ ok: true } & Datos) | ({ ok: false; codigo: Codigo } & Detalle);
