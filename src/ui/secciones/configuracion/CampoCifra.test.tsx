import { expect, it } from 'vitest';
import { CampoDinero } from '../../piezas/dinero/CampoDinero.tsx';
import { dibujar, uno } from '../../piezas/pruebas/dibujar.tsx';
import { CampoCifra } from './CampoCifra.tsx';

const nada = () => {};

it.each([
  ['una cifra', (valor: string | number) => <CampoCifra etiqueta="Días" value={valor} onChange={nada} />],
  ['un monto', (valor: string | number) => <CampoDinero value={valor} onChange={nada} />],
])('%s que se tecleó con ceros de más se lee como quedó guardada', (_, campo) => {
  const redibujar = dibujar(campo('050'));
  redibujar(campo(50));
  expect(uno<HTMLInputElement>('input').value).toBe('50');
});
