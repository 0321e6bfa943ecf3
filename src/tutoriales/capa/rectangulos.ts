import type { Rectangulo } from '../motor/luces.ts';

/** Los huecos que se dibujan en la sombra: se juntan si se tocan, y van de un lugar a otro sin brincar. */

const CASI_MS = 75;

const seTocan = (a: Rectangulo, b: Rectangulo): boolean =>
  a.x <= b.x + b.w && b.x <= a.x + a.w && a.y <= b.y + b.h && b.y <= a.y + a.h;

const juntar = (a: Rectangulo, b: Rectangulo): Rectangulo => {
  const x = Math.min(a.x, b.x);
  const y = Math.min(a.y, b.y);
  return { x, y, w: Math.max(a.x + a.w, b.x + b.w) - x, h: Math.max(a.y + a.h, b.y + b.h) - y };
};

export function unirRectangulos(rectangulos: readonly Rectangulo[]): Rectangulo[] {
  const unidos = [...rectangulos];
  for (let i = 0; i < unidos.length; i++) {
    const otro = unidos.findIndex((uno, j) => j > i && seTocan(unidos[i]!, uno));
    if (otro < 0) continue;
    unidos[i] = juntar(unidos[i]!, unidos[otro]!);
    unidos.splice(otro, 1);
    // Al crecer pudo alcanzar a uno de los de antes.
    i = -1;
  }
  return unidos;
}

/** Un cuadro más cerca de donde deben quedar. El que sobra se encoge hasta irse; el nuevo crece desde su centro. */
export function acercar(
  dibujados: readonly Rectangulo[],
  metas: readonly Rectangulo[],
  ms: number,
): Rectangulo[] {
  const k = 1 - Math.exp(-ms / CASI_MS);
  const siguientes: Rectangulo[] = [];
  for (let i = 0; i < Math.max(dibujados.length, metas.length); i++) {
    const meta = metas[i];
    const actual = dibujados[i] ?? { x: meta!.x + meta!.w / 2, y: meta!.y + meta!.h / 2, w: 0, h: 0 };
    const { x, y, w, h } = actual;
    if (meta)
      siguientes.push({
        x: x + (meta.x - x) * k,
        y: y + (meta.y - y) * k,
        w: w + (meta.w - w) * k,
        h: h + (meta.h - h) * k,
      });
    else if (w * (1 - k) > 1)
      siguientes.push({ x: x + (w / 2) * k, y: y + (h / 2) * k, w: w * (1 - k), h: h * (1 - k) });
  }
  return siguientes;
}
