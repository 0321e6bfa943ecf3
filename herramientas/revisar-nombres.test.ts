// biome-ignore-all lint/suspicious/noTemplateCurlyInString: son pedazos de código
import { expect, it } from 'vitest';
import { buscadosEn, nombresDe } from './revisar-nombres.mjs';

/**
 * The names the sample screens give. fc-vieja sits outside any quotes, so it doesn't count as a
 * name. `tab-${id}` is kept as "tab-·", which accepts tab-corte because "corte" is also a word
 * here, and refuses tab-nada.
 */
const seVe = nombresDe([
  '<div className="fc-barra chica" data-guia="fc-gasto" />; // fc-vieja',
  "const tabs = [{ id: 'corte' }]; <b data-guia={`tab-${id}`} className={`lz-el lz-el-${{ a }.a}`} />",
  "<Menu clase=\"tk-menu\" />; const op = `${clase}-op ${elegida ? 'fc-elegida' : ''}`;",
]);

// The second column holds the names no screen has. Paths, keys and addresses in the last case must
// not be read as classes.
it.each([
  ["pieza('.fc-barra > [data-guia=fc-gasto]')", []],
  [
    "const a = '.fc-vieja'; const b = enVentana('.fc-barra.fc-otra', 'Hola. esto no')",
    ['fc-vieja', 'fc-otra'],
  ],
  ['const a = \'[data-guia="tab-corte"]\', b = "[data-guia=tab-nada]"', ['tab-nada']],
  ["pasoPestana('corte', 'Corte'), pasoClic('fc-ingreso', 'Ingreso')", ['fc-ingreso']],
  ['`.fc-barra:has(${a}) .lz-el-${tipo} [data-guia=no-${id}]`', ['no-·']],
  ["'.tk-menu-op', '.fc-elegida', './pos.ts', 'tarvi.llave.v1', 'tienda@ejemplo.mx', './*.ts'", []],
])('%s', (guion, perdidos) => {
  const nombres = buscadosEn(guion).map(({ nombre }) => nombre);
  expect(nombres.filter((nombre) => !seVe(nombre))).toEqual(perdidos);
});
