/** Un paso del camino: qué se señala y, si es "clic", también se aprieta. */
export interface PasoDeGuia {
  sel: string;
  rotulo: string;
  haz: 'clic' | 'señalar';
}

export const selectorGuia = (id: string): string => `[data-guia="${id}"]`;

export const pasoClic = (id: string, rotulo: string): PasoDeGuia => ({
  sel: selectorGuia(id),
  rotulo,
  haz: 'clic',
});
export const pasoSenalar = (id: string, rotulo: string): PasoDeGuia => ({
  ...pasoClic(id, rotulo),
  haz: 'señalar',
});
export const pasoPestana = (id: string, rotulo: string): PasoDeGuia => pasoClic(`tab-${id}`, rotulo);

/** Una opción del menú de herramientas del inventario. */
export const pasoHerramienta = (id: string, rotulo: string, haz: PasoDeGuia['haz'] = 'clic'): PasoDeGuia => ({
  sel: `[data-herramienta="${id}"]`,
  rotulo,
  haz,
});
