/*
 * Shows a modal dialog after a failure, with two ways on: send the report or load the system
 * again. reporte moves from 'sin enviar' to 'enviado' as soon as the button is pressed, and on to
 * 'guardado' if the upload does not complete. It also decides which of the two buttons is the
 * principal one. The caller supplies both actions; only their progress is kept here.
 */
import { useRef, useState } from 'react';
import { EnPantalla } from '../componentes/capas/EnPantalla.ts';
import { Boton } from '../componentes/controles/Boton.tsx';
import { IconActualizar, IconAlert, IconCheck, IconSend } from '../componentes/iconos/iconos.ts';
import { Movimiento } from '../componentes/movimiento/Movimiento.tsx';
import { BarraTitulo } from './BarraTitulo.tsx';
import '../componentes/ventanas/Modal.css';
import './DialogoDeFalla.css';

export interface PropiedadesDeFalla {
  /** Dónde se detuvo: el título de la ventana abierta o el nombre de la sección. */
  donde: string;
  correoSoporte: string;
  /** Sube los reportes; contesta si salieron todos. */
  enviarReporte: () => Promise<boolean>;
  cargarDeNuevo: () => void;
}

/**
 * The keys double as the type of reporte, so a new state needs its label here first.
 */
const ETIQUETAS = {
  'sin enviar': 'Enviar reporte',
  enviado: 'Reporte enviado',
  guardado: 'Reporte guardado: saldrá con internet',
};

export function DialogoDeFalla({ donde, correoSoporte, enviarReporte, cargarDeNuevo }: PropiedadesDeFalla) {
  const [reporte, setReporte] = useState<keyof typeof ETIQUETAS>('sin enviar');
  // Nothing here sets it back to false: after the first tap the load button stays disabled for as
  // long as the dialog is mounted.
  const [cargando, setCargando] = useState(false);

  const otraVez = useRef<HTMLButtonElement>(null);

  const enviar = async () => {
    // Set before waiting for the upload, so that the button is disabled at once and further taps
    // do not send the report again.
    setReporte('enviado');
    // El botón del reporte se apaga: lo que sigue es volver a la tienda.
    otraVez.current?.focus();
    // A rejected promise counts the same as an answer of false: both end in 'guardado', and the
    // rejection goes no further.
    const salio = await enviarReporte().catch(() => false);
    if (!salio) setReporte('guardado');
  };
  const cargar = () => {
    setCargando(true);
    cargarDeNuevo();
  };

  return (
    <Movimiento>
      <BarraTitulo />
      <div className="scrim">
        <EnPantalla cosa="ventana" />
        <div role="alertdialog" aria-modal="true" aria-labelledby="falla-titulo" className="modal falla">
          <IconAlert size={34} className="falla-icono" />
          <h3 id="falla-titulo">El sistema inteligente detectó una falla</h3>
          <p>
            Algo dejó de funcionar en <strong>«{donde}»</strong>.
          </p>
          <p>
            Este reporte se enviará al soporte de Tarvi para que el error se solucione en el menor tiempo
            posible. Lo que estabas haciendo quedó guardado: al cargar de nuevo, regresas a donde estabas.
          </p>
          <p>
            Si vuelve a presentarse un error del sistema, escribe de inmediato a{' '}
            <strong data-copiable="">{correoSoporte}</strong>.
          </p>
          <p className="falla-firma">Equipo de Soporte Tarvi</p>
          <div className="falla-botones">
            <Boton
              tipo={reporte === 'sin enviar' ? 'principal' : 'sereno'}
              icono={reporte === 'sin enviar' ? IconSend : IconCheck}
              disabled={reporte !== 'sin enviar'}
              autoFocus
              onClick={enviar}
            >
              {ETIQUETAS[reporte]}
            </Boton>
            <Boton
              ref={otraVez}
              tipo={reporte === 'sin enviar' ? 'sereno' : 'principal'}
              icono={IconActualizar}
              disabled={cargando}
              onClick={cargar}
            >
              {cargando ? 'Cargando…' : 'Cargar el sistema de nuevo'}
            </Boton>
          </div>
        </div>
      </div>
    </Movimiento>
  );
}
