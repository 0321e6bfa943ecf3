/*
 * Checks the import rules between rooms by asking about pairs of importing file and imported path.
 * Neither has to exist on disk, since the check works on the path text alone. The room rules are
 * the real ones, so changing what a room may import can break cases here. A separate test covers
 * how imports are pulled out of source text.
 */
import { expect, it } from 'vitest';
import { importacionesDe, problema } from './revisar-salas.mjs';

// The third column is null when the import is allowed, or else a piece of the expected message.
// Several pairs differ in one detail: src/state/acciones/caja.ts may not import the store, but
// caja.test.ts may. The last case is allowed because pruebas belongs to no room.
it.each([
  ['src/reglas/ventas/total.ts', '../../base/dinero.ts', null],
  ['src/reglas/ventas/total.ts', '../../state/tienda.ts', 'src/reglas solo importa de src/base'],
  ['src/reglas/ventas/total.ts', 'react', 'no usa librerías'],
  ['src/base/version.ts', '../../package.json', null],
  ['src/base/dinero.ts', '../reglas/ventas.ts', 'solo importa de sí misma'],
  ['src/state/nube/identidad.ts', '../../ui/componentes/avisos/aviso.ts', 'src/state/nube solo importa de'],
  ['src/state/acciones/caja.ts', '../tienda/tienda.ts', 'no de src/state/tienda'],
  ['src/state/acciones/caja.test.ts', '../tienda/tienda.ts', null],
  ['src/state/tienda/dominios.ts', '../acciones/caja.ts', null],
  ['src/state/acciones/caja.ts', '../valorVivo.ts', null],
  ['src/state/nube/identidad.test.ts', '../../../plataforma/nube/index.ts', null],
  ['src/state/nube/identidad.ts', '../../../plataforma/nube/index.ts', 'no de plataforma'],
  ['src/ui/componentes/controles/Boton.tsx', '../../../state/apariencia/tema', null],
  [
    'src/ui/componentes/controles/Boton.tsx',
    '../../../state/publicar/useStore',
    'src/ui/componentes solo importa de',
  ],
  ['src/ui/compartido/dinero/Pagar.tsx', '../../marco/Franja', 'src/ui/compartido solo importa de'],
  ['src/ui/secciones/fiado/Libreta.tsx', '../../componentes/controles/Boton', null],
  ['src/ui/secciones/fiado/Libreta.tsx', './Cuenta', null],
  ['src/ui/secciones/fiado/Libreta.tsx', '../pos/Ticket', 'la sección "pos" no se importa desde "fiado"'],
  ['src/ui/marco/Riel.tsx', '../secciones/pos/Ticket', 'src/ui/marco solo importa de'],
  ['src/ui/secciones/fiado/Libreta.tsx', '@tabler/icons-react', 'src/ui/componentes/iconos'],
  ['src/ui/componentes/iconos/iconos.ts', '@tabler/icons-react', null],
  ['src/App.tsx', './ui/secciones/pos/Ticket', null],
  ['src/asistente/PanelAsistente.tsx', '../exportar/dialogo/Ventana.tsx', null],
  ['src/exportar/ExportarPDF.tsx', '../asistente/flujos/indice.ts', 'src/exportar solo importa de'],
  ['src/manual/Manual.tsx', '../tutoriales/motor/corredor.ts', null],
  ['src/tutoriales/CapaDeTutorial.tsx', '../manual/guia/caminar.ts', 'src/tutoriales solo importa de'],
  ['src/asistente/PanelAsistente.tsx', '../manual/Manual.tsx', 'src/asistente solo importa de'],
  ['host/main.ts', '../src/base/tipos/puente', null],
  ['host/main.ts', '../src/reglas/ventas', 'host solo importa de src/base'],
  ['pruebas/venta.test.ts', '../src/state/tienda.ts', null],
])('%s importa %s', (archivo, importado, esperado) => {
  const encontrado = problema(archivo, importado);
  // Only a fragment is compared, so the full list of permitted rooms in a message can grow without
  // touching the table.
  if (esperado === null) expect(encontrado).toBeNull();
  else expect(encontrado).toContain(esperado);
});

it('encuentra todas las formas de importar', () => {
  // The lines stay at the left margin as in a real file. './no' must be missing from the result,
  // and './d' shows that an import spread over several lines is found by its closing "from".
  const texto = `import type { A } from './a';
import './b.css';
// import './no';
export * from "./c";
import {
  D,
} from './d';
const e = await import('./e');`;
  expect(importacionesDe(texto)).toEqual(['./a', './b.css', './c', './d', './e']);
});
