/*
 * Renders the backup screen while one group of store data is still pending, presses each of the
 * two save buttons in its own run, and checks that exactly one notice explains the delay.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, tocar } from '../../../componentes/pruebas/dibujar.tsx';
import { PantallaRespaldos } from './PantallaRespaldos.tsx';

it.each(['Guardar ahora', 'Guardar una copia en…'])(
  'con datos por llegar, «%s» lo avisa y se puede volver a tocar',
  async (cual) => {
    vi.stubGlobal('app', {
      respaldos: { guardar: vi.fn(), lista: async () => ({ ok: true, respaldos: [] }) },
    });
    onTestFinished(() => void vi.unstubAllGlobals());
    const tienda = abrirTienda({}, { tiendaId: 't1', faltan: () => new Set(['clientes']) });
    dibujar(tienda.con(<PantallaRespaldos />));
    await tienda.alDia();
    tocar(boton(cual));
    await tienda.alDia();
    expect(tienda.avisos()).toEqual([expect.stringContaining('todavía están llegando')]);
    // The busy mark must be gone after the refused attempt, otherwise the owner could not try
    // again.
    expect(boton(cual).ariaDisabled).toBeNull();
  },
);
