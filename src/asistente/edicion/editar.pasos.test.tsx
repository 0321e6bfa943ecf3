/*
 * Draws the guided edit dialog with two clients of the same name and checks that their reference
 * tells them apart.
 */
import { expect, it } from 'vitest';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { DialogoGuiado } from '../../ui/compartido/guiado/DialogoGuiado.tsx';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, textos, tocar } from '../../ui/componentes/pruebas/dibujar.tsx';
import { FLUJO_EDITAR } from './editar.ts';

it('de dos clientes que se llaman igual se ve cuál es cuál, también al revisar', () => {
  const clientes = [
    cliente({ id: 'una', nombre: 'Lupe', referencia: 'casa azul' }),
    cliente({ id: 'otra', nombre: 'Lupe', referencia: 'la del taller' }),
  ];
  // The field and the value are already given, so choosing the client is the one thing left to
  // ask.
  const previo = { clave: 'cliente.telefono', valor: '5512345678' };
  dibujar(
    abrirTienda({ clientes }).con(
      <DialogoGuiado flujo={FLUJO_EDITAR} previo={previo} onTerminar={() => {}} onCancelar={() => {}} />,
    ),
  );
  expect(textos('.ag-opcion small')).toEqual(['casa azul', 'la del taller']);
  tocar(boton('la del taller'));
  // The text has no spaces because label, name and reference are separate elements whose contents
  // are joined.
  expect(textos('.ag-resumen li')[0]).toBe('ClienteLupela del taller');
});
