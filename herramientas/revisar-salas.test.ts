import { expect, it } from 'vitest';
import { importacionesDe, problema } from './revisar-salas.mjs';

it.each([
  ['src/reglas/ventas/total.ts', '../../base/dinero.ts', null],
  ['src/reglas/ventas/total.ts', '../../state/tienda.ts', 'src/reglas solo importa de src/base'],
  ['src/reglas/ventas/total.ts', 'react', 'no usa librerías'],
  ['src/base/version.ts', '../../package.json', null],
  ['src/base/dinero.ts', '../reglas/ventas.ts', 'solo importa de sí misma'],
  ['src/state/nube/identidad.ts', '../../ui/avisos/aviso.ts', 'src/state solo importa de'],
  ['src/state/nube/identidad.test.ts', '../../../plataforma/nube/index.ts', null],
  ['src/state/nube/identidad.ts', '../../../plataforma/nube/index.ts', 'no de plataforma'],
  ['src/ui/fiado/Libreta.tsx', '../controles/Boton', null],
  ['src/ui/fiado/Libreta.tsx', './Cuenta', null],
  ['src/ui/fiado/Libreta.tsx', '../pos/Ticket', 'la sección "pos" no se importa desde "fiado"'],
  ['src/ui/controles/Boton.tsx', '../pos/Ticket', 'la sección "pos" no se importa'],
  ['src/ui/fiado/Libreta.tsx', '@tabler/icons-react', 'src/ui/iconos'],
  ['src/ui/iconos/iconos.ts', '@tabler/icons-react', null],
  ['src/App.tsx', './ui/pos/Ticket', null],
  ['src/asistente/chat.ts', '../services/ia/cliente.ts', null],
  ['host/main.ts', '../src/base/tipos/puente', null],
  ['host/main.ts', '../src/reglas/ventas', 'host solo importa de src/base'],
  ['pruebas/venta.test.ts', '../src/state/tienda.ts', null],
])('%s importa %s', (archivo, importado, esperado) => {
  const encontrado = problema(archivo, importado);
  if (esperado === null) expect(encontrado).toBeNull();
  else expect(encontrado).toContain(esperado);
});

it('encuentra todas las formas de importar', () => {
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
