/*
 * Checks what Escape does in dialogs that take typed data: untouched ones close at once, while
 * ones with something written either ask first or close, as each case states. Every case runs
 * through the same sequence of escape, type, escape, and the ones that ask go on to stay, erase
 * and escape again. A separate test covers a running tutorial, where nothing is asked. They all
 * count calls to one shared onClose.
 */
import type { ReactElement } from 'react';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import type { Dispositivo } from '../../base/tipos/accesos.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import { producto, proveedor } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { fijarTutorialCorriendo } from '../../state/tutorial/ejemplos.ts';
import { AperturaDeCaja } from '../compartido/caja/AperturaDeCaja.tsx';
import { DialogoCorregirArqueo } from '../compartido/caja/DialogoCorregirArqueo.tsx';
import { PagarAProveedor } from '../compartido/dinero/PagarAProveedor.tsx';
import { abrirTienda } from '../compartido/pruebas/tiendaDePrueba.tsx';
import { IntercambioConProveedor } from '../compartido/surtido/IntercambioConProveedor.tsx';
import { boton, dibujar, escribir, teclear, tocar, uno } from '../componentes/pruebas/dibujar.tsx';
import { CambiarMiContrasena } from '../marco/acceso/CambiarMiContrasena.tsx';
import { DialogoAbono } from '../secciones/fiado/DialogoAbono.tsx';
import { DialogoRetiroDelDueno } from '../secciones/flujo-caja/gastos/DialogoRetiroDelDueno.tsx';
import { DeclararMerma } from '../secciones/inventario/movimientos/DeclararMerma.tsx';
import { PesarOContar } from '../secciones/inventario/movimientos/PesarOContar.tsx';
import { EditarProductos } from '../secciones/inventario/productos/EditarProductos.tsx';
import { DialogosDeComputadora } from '../secciones/sucursales/DialogosDeComputadora.tsx';

/**
 * The cases point to these records by id, such as 'ana' for the payment on credit, so an id
 * changed here must be changed there too.
 */
const TIENDA = {
  productos: [producto()],
  proveedores: [proveedor()],
  clientes: [{ id: 'ana', nombre: 'Ana', deuda: 90, limite: 500, movimientos: [] } as unknown as Cliente],
};
/**
 * Months count from zero, so this is 5 March 2026. The cast allows a record with only some of its
 * fields.
 */
const CORTE = { id: 'c', hasta: new Date(2026, 2, 5), contado: 900 } as Corte;
const CAJA_2 = { id: 'd', nombre: 'Caja 2' } as Dispositivo;

/**
 * Only records the calls. Nothing sets open to false, so a dialog stays mounted after asking to
 * close and the same one can be tested further.
 */
const onClose = vi.fn();
// Without this, calls from one case would add to the next and break the exact counts.
afterEach(() => onClose.mockClear());
const nada = () => null;
const ventana = { open: true, onClose, onOk: nada };

// The third value is part of the warning expected when leaving with something written; null means
// that dialog closes without asking.
test.each<[string, ReactElement, string | null]>([
  ['merma', <DeclararMerma key="m" {...ventana} onIr={nada} />, 'Lo que escribiste de esta merma se pierde.'],
  ['conteo', <PesarOContar key="c" {...ventana} productoInicial="refresco" />, 'Lo que contaste se pierde.'],
  [
    'retiro',
    <DialogoRetiroDelDueno key="r" {...ventana} onEntrada={nada} />,
    'Lo que escribiste de este retiro se pierde.',
  ],
  [
    'pago',
    <PagarAProveedor key="p" {...ventana} proveedorId="norte" />,
    'Lo que escribiste de este pago se pierde.',
  ],
  [
    'intercambio',
    <IntercambioConProveedor key="i" {...ventana} productoInicial="refresco" />,
    'Lo que escribiste de este intercambio se pierde.',
  ],
  [
    'corrección de un corte',
    <DialogoCorregirArqueo key="k" {...ventana} corte={CORTE} />,
    'Lo que escribiste de esta corrección se pierde.',
  ],
  [
    'cambio para varios',
    <EditarProductos key="v" ids={['refresco']} setIds={nada} onVacia={nada} onCerrar={onClose} />,
    'Lo que escribiste en esta lista se pierde.',
  ],
  ['contraseña', <CambiarMiContrasena key="a" {...ventana} />, 'La contraseña que escribiste se pierde.'],
  [
    'mensaje',
    <DialogosDeComputadora key="d" {...ventana} equipo={CAJA_2} tarea="mensaje" />,
    'El mensaje que escribiste se pierde.',
  ],
  [
    'nombre de una computadora',
    <DialogosDeComputadora key="n" {...ventana} equipo={CAJA_2} tarea="nombre" />,
    null,
  ],
  ['abono', <DialogoAbono key="b" {...ventana} clienteId="ana" />, 'Este abono no se ha registrado.'],
  ['apertura de la caja', <AperturaDeCaja key="o" {...ventana} />, null],
])(
  'sin escribir nada, Escape cierra; con algo escrito, pregunta o no; borrado, ya no: %s',
  (cual, dibujo, sePierde) => {
    dibujar(abrirTienda(TIENDA).con(dibujo));
    // This case starts without a product in its props, so one is picked before the first Escape.
    // That choice alone must not set off the warning.
    if (cual === 'merma') tocar(boton('Refresco'));
    teclear('Escape');
    expect(onClose).toHaveBeenCalledOnce();
    // Skips any layer marked inert, so the field belongs to the dialog that is active.
    const campo = uno<HTMLInputElement>('.scrim:not([inert]) :is(input, textarea)');
    escribir(campo, '7');
    teclear('Escape');
    // The first Escape already counted once. A dialog that asks stays at 1; one that does not
    // reaches 2, and its case ends there.
    expect(onClose).toHaveBeenCalledTimes(sePierde ? 1 : 2);
    if (!sePierde) return;
    expect(uno('.modal-mini').textContent).toContain(sePierde);
    // Staying must keep the dialog as it was, since the same field is used again just below.
    tocar(boton('Seguir aquí'));
    // Erasing the text must bring back the free exit: the next Escape closes without asking, which
    // makes the second call. A dialog that only remembered having been touched would fail here.
    escribir(campo, '');
    teclear('Escape');
    expect(onClose).toHaveBeenCalledTimes(2);
  },
);

// Uses the supplier payment, which does ask in the cases above, so the difference comes from the
// tutorial flag alone.
test('lo que escribe un tutorial es de ejemplo, y se va sin preguntar', () => {
  fijarTutorialCorriendo(true);
  // The flag outlives the test, so it is turned off even when an assertion fails.
  onTestFinished(() => fijarTutorialCorriendo(false));
  dibujar(abrirTienda(TIENDA).con(<PagarAProveedor {...ventana} proveedorId="norte" />));
  escribir(uno('.scrim:not([inert]) input'), '7');
  teclear('Escape');
  expect(onClose).toHaveBeenCalledOnce();
});
