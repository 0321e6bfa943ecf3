/*
 * Renders the sheet preview with a fake iframe document and checks what gets written to it. Each
 * write is added to `escrito`, which the tests poll until the expected text appears. The reports
 * take their sections from generators, so a test decides when a section arrives, whether the
 * sections ever end and when one fails.
 */
import { act } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import type { ReportePorPasos, SeccionReporte } from '../../base/tipos/reporte.ts';
import { dibujar } from '../../ui/componentes/pruebas/dibujar.tsx';
import { VistaDeLaHoja } from './VistaDeLaHoja.tsx';

/** Lo escrito en la hoja. Aquí no hay navegador, y en la de jsdom cada escritura borra la anterior. */
let escrito = '';

beforeEach(() => {
  escrito = '';
  // Replaced on the prototype, so any iframe the component creates writes into the same buffer.
  // Opening the document empties it, so `escrito` holds only what came after the last `open()`.
  vi.spyOn(HTMLIFrameElement.prototype, 'contentDocument', 'get').mockReturnValue({
    open: () => {
      escrito = '';
    },
    write: (trozo: string) => {
      escrito += trozo;
    },
    close: () => {},
    documentElement: document.documentElement,
  } as unknown as Document);
  // jsdom has no ResizeObserver, so creating one would throw without this stub.
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
});

const cuadro = (titulo: string): SeccionReporte => ({ tipo: 'cifras', titulo, grupo: titulo, filas: [] });
const reporte = (secciones: ReportePorPasos['secciones']): ReportePorPasos => ({
  tienda: 'Doña Lupe',
  periodo: 'Hoy',
  detallePeriodo: '',
  generado: '',
  secciones,
});
const abrir = (secciones: ReportePorPasos['secciones'], open = true) => (
  <VistaDeLaHoja open={open} componer={async () => reporte(secciones)} onCerrar={() => {}} />
);
const unRato = () => act(() => new Promise<void>((seguir) => setTimeout(seguir, 20)));
/**
 * Retries until the assertion stops throwing, and waits 20 ms inside `act` before each try so that
 * timers and React updates can run.
 */
const llegarA = (esperado: () => unknown) =>
  vi.waitFor(async () => {
    await unRato();
    await esperado();
  });

it('lo que ya se armó se ve mientras falta lo demás, y al cerrar se deja de armar', async () => {
  let pasos = 0;
  function* sinFin() {
    yield cuadro('Ventas');
    yield cuadro('Gastos');
    // Yields steps that carry no section, for ever; `pasos` grows each time the generator is
    // resumed from here, so it shows whether someone is still pulling.
    for (; ; pasos++) yield undefined;
  }
  const secciones = sinFin();
  const poner = dibujar(abrir(secciones));
  await llegarA(() => expect(escrito).toContain('Ventas'));

  poner(abrir(secciones, false));
  await llegarA(() => expect(document.querySelector('iframe')).toBeNull());
  // A step already under way may still finish after closing, so the comparison is retried until 20
  // ms pass with the counter unmoved.
  await llegarA(async () => {
    const antes = pasos;
    await unRato();
    expect(pasos).toBe(antes);
  });
});

it('si a medio camino algo falla, la hoja lo dice', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  function* conFalla() {
    yield cuadro('Ventas');
    throw new Error('cuenta imposible');
  }
  dibujar(abrir(conFalla()));
  await llegarA(() => expect(escrito).toContain('No pude componer la hoja'));
  expect(escrito).not.toContain('Ventas');
  expect(error).toHaveBeenCalledWith('[exportador] no se pudo componer la hoja:', expect.any(Error));
});
