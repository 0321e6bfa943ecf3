const LARGO_MODULO = 40;
const LARGO_VENTANA = 80;

let modulo: string | null = null;
const zonas: { titulo: string }[] = [];

export function ponerModulo(nombre: string | null): void {
  modulo = nombre?.slice(0, LARGO_MODULO) || null;
}

/** Una ventana abierta. Regresa cómo cerrarla; quita solo la suya, en el orden que sea. */
export function abrirZona(titulo: string): () => void {
  const zona = { titulo: titulo.slice(0, LARGO_VENTANA) };
  zonas.push(zona);
  return () => {
    const lugar = zonas.indexOf(zona);
    if (lugar >= 0) zonas.splice(lugar, 1);
  };
}

/** Dónde está quien usa la tienda, para decirlo en un reporte. */
export function zonaActual(): { donde: string; modulo: string | null; ventana: string | null } {
  const ventana = zonas.at(-1)?.titulo || null;
  return { donde: ventana ?? modulo ?? 'la pantalla principal', modulo, ventana };
}
