/*
 * Runs the opening and closing of shifts, switching between an ordinary view with windows and a
 * blind panel that hides the expected amount. Store data, navigation requests and button taps meet
 * in one window state, and a finished cut is kept apart so its result can be shown after the shift
 * is closed. Closings made here pass through a guard that tells them from those made elsewhere,
 * which close the window and explain why.
 */
import { useState } from 'react';
import type { Corte } from '../../../../base/tipos/caja.ts';
import { useAterrizar } from '../../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { AperturaDeCaja } from '../../../compartido/caja/AperturaDeCaja.tsx';
import { CierreDeCaja } from '../../../compartido/caja/CierreDeCaja.tsx';
import { ResultadoDeCorte } from '../../../compartido/caja/ResultadoDeCorte.tsx';
import { useTurnoAjeno } from '../../../compartido/caja/useTurnoAjeno.ts';
import { CortesAnteriores } from './CortesAnteriores.tsx';
import { PanelCorteCiego } from './PanelCorteCiego.tsx';
import { TurnoAbierto } from './TurnoAbierto.tsx';
import { TurnoCerrado } from './TurnoCerrado.tsx';

type Ventana = 'apertura' | 'cierre';

const YA_SE_CERRO = 'Ya se hizo el corte de ese turno: no hace falta contarlo otra vez.';

/** Abrir y cerrar turnos, y lo que debería haber en el cajón mientras tanto. */
export function PanelCorte() {
  // esperado stays null until the shift's sales are all added up, so a partial sum is not passed
  // on as what the drawer should hold.
  const { caja, ajustes, esperado, abrirCaja, cerrarCaja, toast } = useStore((t) => ({
    caja: t.caja,
    ajustes: t.config.caja,
    esperado: t.turnoSumado ? t.resumenCaja.esperado : null,
    abrirCaja: t.abrirCaja,
    cerrarCaja: t.cerrarCaja,
    toast: t.toast,
  }));
  const [ventana, setVentana] = useState<Ventana | null>(null);
  const [corte, setCorte] = useState<Corte | null>(null);
  const cerrarVentana = () => setVentana(null);
  // Set by the blind panel while it counts, so turning the setting off midway does not swap the
  // panel. The other way round, a setting turned on while a window is open waits until ventana is
  // null again.
  const [contandoACiegas, setContandoACiegas] = useState(false);
  // Lo que ya se está contando termina como empezó, aunque mientras tanto alguien cambie el ajuste.
  const ciego = contandoACiegas || (ajustes.corteCiego && ventana === null);

  // Lo que aquí se iba contando ya no aplica, y se dice por qué desaparece.
  const aqui = useTurnoAjeno((habia) => {
    // ciego alone is enough for the notice, so the blind panel gives it even when the count has
    // not been started.
    if (habia && (ventana === 'cierre' || ciego)) toast(YA_SE_CERRO, 'nota');
    if (ventana === 'cierre') cerrarVentana();
  });

  // Each path gives true, so a request is taken as attended even when the answer is only a toast.
  // In blind mode no window opens, because the panel already shows the one thing that can be done.
  const pedirVentana = (pedida: Ventana): true => {
    if (ciego) return true;
    if (pedida === 'cierre' && !caja.abierta) toast('No hay ninguna caja abierta que cerrar', 'bad');
    else if (pedida === 'apertura' && caja.abierta) toast('La caja ya está abierta');
    else setVentana(pedida);
    return true;
  };
  useAterrizar('flujo-caja', ({ accion, movimientoId, ancla }) => {
    if (accion === 'abrir-caja') return pedirVentana('apertura');
    if (accion === 'cerrar-caja') return pedirVentana('cierre');
    // A movement takes precedence over ancla: id 7 gives "movimiento:7". The window is closed
    // first so that it does not cover the place being landed on.
    const lugar = movimientoId ? `movimiento:${movimientoId}` : ancla;
    if (lugar) cerrarVentana();
    return lugar;
  });

  // The closing runs inside aqui so that it is not mistaken for one made on another computer. When
  // cerrarCaja gives null, no result is shown.
  const hacerCorte: typeof cerrarCaja = (contado, detalle) => {
    const hecho = aqui(() => cerrarCaja(contado, detalle));
    setCorte(hecho);
    return hecho;
  };
  if (ciego) {
    return (
      <PanelCorteCiego
        corte={corte}
        esperado={esperado}
        onAbrir={abrirCaja}
        onCerrar={hacerCorte}
        onListo={() => setCorte(null)}
        alContar={setContandoACiegas}
      />
    );
  }
  return (
    <>
      {caja.abierta ? (
        <TurnoAbierto alHacerCorte={() => setVentana('cierre')} />
      ) : (
        <TurnoCerrado alAbrir={() => setVentana('apertura')} />
      )}
      <CortesAnteriores />
      <AperturaDeCaja open={ventana === 'apertura'} onClose={cerrarVentana} onOk={abrirCaja} />
      <CierreDeCaja
        open={ventana === 'cierre' && caja.abierta}
        onClose={cerrarVentana}
        esperado={esperado}
        fondo={caja.fondo}
        denominaciones={ajustes.denominaciones}
        onOk={hacerCorte}
      />
      <ResultadoDeCorte corte={corte} onClose={() => setCorte(null)} />
    </>
  );
}
