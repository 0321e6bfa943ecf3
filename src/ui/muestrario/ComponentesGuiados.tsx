/*
 * Opens guided dialogs from a row of buttons: a sample task defined here, run step by step or
 * straight to its confirmation, and one button for each flow in FLUJOS. The chosen flow sits in
 * state while its dialog is mounted over the sample store. Finishing or cancelling leaves a
 * message in a chip beside the buttons and clears that state, which unmounts the dialog.
 */
import { useState } from 'react';
import { FLUJOS } from '../../asistente/flujos/indice.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { ProveedorDeTienda } from '../../state/publicar/useStore.tsx';
import { CalendarioRango } from '../compartido/guiado/campos/CalendarioRango.tsx';
import { ElegirFuente } from '../compartido/guiado/campos/ElegirFuente.tsx';
import { CampoPesos } from '../compartido/guiado/campos/Textos.tsx';
import { DialogoGuiado } from '../compartido/guiado/DialogoGuiado.tsx';
import { etiquetaFuente, fuenteCompleta, leerDecimal, textoDeRango } from '../compartido/guiado/lecturas.ts';
import type { DatosDeFlujo, FlujoGuiado } from '../compartido/guiado/tipos.ts';
import { Boton } from '../componentes/controles/Boton.tsx';
import { Ficha } from '../componentes/controles/Ficha.tsx';
import { TIENDA_DE_MUESTRA } from './tiendaDeMuestra.ts';

/**
 * The answer stays in datos as typed text and is parsed on each use, so the steps, the summary and
 * the final message all work from the same figure.
 */
const monto = (datos: DatosDeFlujo) => leerDecimal(datos.monto);

/** Una tarea con todo lo que puede preguntar; no guarda nada. */
const RENTA: FlujoGuiado = {
  id: 'renta',
  titulo: 'Pagar la renta',
  rapido: false,
  exito: 'Renta pagada',
  // previo is spread last so answers given beforehand win over the blanks: with YA_CONTESTADA,
  // monto starts as '4500' instead of ''.
  inicial: (previo) => ({ monto: '', desde: '', hasta: '', fuente: null, ...previo }),
  derivar: () => null,
  pasos: [
    {
      id: 'monto',
      titulo: '¿De cuánto?',
      ayuda: 'Lo que pagaste en total.',
      aplica: () => true,
      completo: (datos) => monto(datos) > 0,
      Campo: ({ datos, set }) => <CampoPesos foco clave="monto" etiqueta="Monto" datos={datos} set={set} />,
    },
    {
      id: 'dias',
      titulo: '¿De qué días?',
      ayuda: 'Del primero al último.',
      aplica: () => true,
      // Only the last day is checked, so a range with just its first day chosen does not count as
      // answered.
      completo: (datos) => datos.hasta !== '',
      Campo: ({ datos, set }) => <CalendarioRango datos={datos} set={set} />,
    },
    {
      id: 'fuente',
      titulo: '¿Con qué dinero?',
      ayuda: 'El corte cuenta solo lo que salió del cajón.',
      aplica: () => true,
      // The source is judged against the amount from the first step and the cash in the drawer, so
      // changing the amount later can alter whether this step is complete.
      completo: (datos, _, ctx) => fuenteCompleta(datos, monto(datos), ctx.efectivoEnCaja),
      Campo: ({ datos, set, ctx }) => (
        <ElegirFuente datos={datos} set={set} total={monto(datos)} enCaja={ctx.efectivoEnCaja} />
      ),
    },
  ],
  // An amount that is not above zero gives an empty value here instead of a formatted zero.
  resumen: (datos) => [
    {
      clave: 'monto',
      etiqueta: 'Monto',
      valor: monto(datos) > 0 ? formatearPesos(monto(datos)) : '',
      fuerte: true,
    },
    { clave: 'dias', etiqueta: 'Días', valor: textoDeRango(datos.desde, datos.hasta) },
    { clave: 'fuente', etiqueta: 'Con', valor: etiquetaFuente(datos.fuente, datos.dueno) },
  ],
  // Reports success without touching the store, which is why its parameter goes unused.
  ejecutar: (_tienda, datos) => ({
    ok: true,
    mensaje: `Listo: pagaste ${formatearPesos(monto(datos))}.`,
    destino: null,
  }),
  hecho: (datos) => formatearPesos(monto(datos)),
};

/**
 * Passed as previo only when confirmar is true; the values are texts under the same keys that
 * inicial fills.
 */
const YA_CONTESTADA = { monto: '4500', desde: '2026-03-01', hasta: '2026-03-31', fuente: 'guardado' };

export function ComponentesGuiados() {
  // null means no dialog. vez becomes the React key of the dialog.
  const [abierto, setAbierto] = useState<{ flujo: FlujoGuiado; confirmar: boolean; vez: number } | null>(
    null,
  );
  const [dicho, setDicho] = useState('');
  // A new vez changes the key, so opening a task while another is showing mounts a fresh dialog
  // instead of reusing the answers held by the old one.
  const abrir = (flujo: FlujoGuiado, confirmar = false) => setAbierto({ flujo, confirmar, vez: Date.now() });
  return (
    <section className="card pz-panel">
      <h3>Tareas guiadas</h3>
      <div className="pz-fila">
        <Boton onClick={() => abrir(RENTA)}>Por pasos</Boton>
        <Boton onClick={() => abrir(RENTA, true)}>Solo autorizar</Boton>
        {[...FLUJOS.values()].map((flujo) => (
          <Boton key={flujo.id} onClick={() => abrir(flujo)}>
            {flujo.titulo}
          </Boton>
        ))}
        {dicho && <Ficha>{dicho}</Ficha>}
      </div>
      {abierto && (
        <ProveedorDeTienda tienda={TIENDA_DE_MUESTRA}>
          <DialogoGuiado
            key={abierto.vez}
            flujo={abierto.flujo}
            confirmar={abierto.confirmar}
            previo={abierto.confirmar ? YA_CONTESTADA : undefined}
            onTerminar={({ mensaje }) => {
              setDicho(mensaje);
              setAbierto(null);
            }}
            onCancelar={() => {
              setDicho('Cancelado: no se guardó nada.');
              setAbierto(null);
            }}
          />
        </ProveedorDeTienda>
      )}
    </section>
  );
}
