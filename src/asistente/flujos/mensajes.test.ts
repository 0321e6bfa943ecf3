/*
 * Checks the two flows that send messages, the debt reminder by WhatsApp and the corte by email,
 * without sending anything. The mail queue is mocked as a module and WhatsApp through the global
 * app, so the tests can read the link or letter that was handed over and can make either channel
 * fail. Both mocks are set up again before each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { encolarCorreo } from '../../state/correos/colaDeCorreos.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_MANDAR_CORTE } from './mandarCorte.ts';
import { FLUJO_RECORDAR } from './recordar.ts';

// Vitest hoists this call above the imports, so the flow under test receives the mocked
// encolarCorreo as well.
vi.mock('../../state/correos/colaDeCorreos');

const abrirWhatsApp = vi.fn();
// mockReset drops recorded calls and any failing answer that a test left behind; without it, the
// ok: false at the end of one test would carry over into the next.
beforeEach(() => {
  abrirWhatsApp.mockReset().mockResolvedValue({ ok: true });
  vi.mocked(encolarCorreo).mockReset().mockResolvedValue({ ok: true, id: 'c' });
  vi.stubGlobal('app', { mensajeria: { abrirWhatsApp } });
});
afterEach(() => void vi.unstubAllGlobals());

const recordarA = (datos: Parameters<typeof cliente>[0]) =>
  pedirFlujo(
    FLUJO_RECORDAR,
    { clienteId: 'mora' },
    { semillas: { clientes: [cliente(datos)] }, antes: (t) => void t.abrirCaja(0) },
  );

it('el recordatorio dice lo que se debe al mandarlo, no al pedirlo', async () => {
  const flujo = recordarA({ deuda: 300, telefono: '5512345678' });
  expect([flujo.preguntas(), flujo.objecion()]).toEqual([[], null]);
  // Paying 100 after the flow was built takes the debt from 300 to 200, and the text must say 200:
  // the amount is read when sending.
  flujo.t().abonar('mora', 100);
  expect(await flujo.hacer()).toMatchObject({ ok: true });
  const enlace = new URL(abrirWhatsApp.mock.calls[0]![0]);
  // The ten digits of the phone get 52 in front: 5512345678 becomes 525512345678.
  expect(enlace.pathname).toBe('/525512345678');
  expect(enlace.searchParams.get('text')).toContain('saldo pendiente de $200.00');

  abrirWhatsApp.mockResolvedValue({ ok: false, codigo: 'NoSePudoAbrir' });
  expect((await flujo.hacer()).mensaje).toBe(
    'No pude abrir WhatsApp. Márcale al 55 1234 5678 o escríbele desde tu teléfono.',
  );
  // Clears the earlier calls, so the last check speaks only of this run. Paying the other 200
  // leaves a debt of 0, and no chat may open.
  abrirWhatsApp.mockClear();
  flujo.t().abonar('mora', 200);
  expect((await flujo.hacer()).mensaje).toBe('Luis Mora no te debe nada.');
  expect(abrirWhatsApp).not.toHaveBeenCalled();
});

it('sin un número de WhatsApp no se ofrece', () => {
  expect(recordarA({ deuda: 300, telefono: '' }).objecion()).toMatch(/no tiene un número de WhatsApp/);
});

/**
 * Opening with 500 and counting 487.50 leaves the corte 12.50 short. The address has capitals so
 * that the test can see it arrive in lower case.
 */
const CERRADA = (t: ValorTienda) => {
  t.guardarConfig('identidad', { negocio: 'La Esquina', correo: 'Ana@Tienda.mx' });
  t.abrirCaja(500);
  t.cerrarCaja(487.5);
};

it('manda el último corte al correo de los reportes', async () => {
  const flujo = pedirFlujo(FLUJO_MANDAR_CORTE, {}, { antes: CERRADA });
  expect(flujo.objecion()).toBeNull();
  expect(flujo.resumen()).toContain('Cuadre: Faltaron $12.50');
  expect(await flujo.hacer()).toMatchObject({ ok: true, destino: { vista: 'corte' } });
  expect(encolarCorreo).toHaveBeenCalledWith({
    para: 'ana@tienda.mx',
    asunto: expect.stringMatching(/^Corte de caja · La Esquina · /),
    cuerpo: expect.stringMatching(/FALTARON \$12\.50 respecto a lo esperado\.$/),
  });

  const motivo = 'Este equipo aún no está vinculado a una tienda.';
  vi.mocked(encolarCorreo).mockResolvedValue({ ok: false, codigo: 'SinTienda', motivo });
  expect(await flujo.hacer()).toMatchObject({
    ok: false,
    mensaje: `No se pudo dejar el correo en cola: ${motivo}`,
  });
});

it('sin corte o sin correo dice qué falta', () => {
  expect(pedirFlujo(FLUJO_MANDAR_CORTE).objecion()).toMatch(/^Todavía no hay ningún corte/);
  const sinCorreo = pedirFlujo(
    FLUJO_MANDAR_CORTE,
    {},
    {
      // Closes a corte but saves no correo, so the address is the only thing left to object to.
      antes(t) {
        t.abrirCaja(0);
        t.cerrarCaja(0);
      },
    },
  );
  expect(sinCorreo.objecion()).toMatch(/^No tengo tu correo/);
});
