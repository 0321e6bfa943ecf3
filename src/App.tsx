import { Suspense } from 'react';
import {
  BuscadorGlobal,
  CapaDeGuia,
  CapaDeTutorial,
  ExportarPDF,
  PANTALLAS,
  PanelAsistente,
} from './pantallas';
import { seccionesVisibles } from './reglas/configuracion/secciones';
import { useAtajosDeTeclado } from './state/atajos/useAtajosDeTeclado';
import { useStore } from './state/publicar/useStore';
import { CapaDeHecho } from './ui/avisos/CapaDeHecho';
import { ListaDeToasts } from './ui/avisos/ListaDeToasts';
import { hayCapaAbierta } from './ui/capas/hayCapaAbierta';
import { esCampoEditable } from './ui/comunes/campos';
import { AvisoPrueba } from './ui/marco/AvisoPrueba';
import { AvisosDeLaTienda } from './ui/marco/AvisosDeLaTienda';
import { BarraTitulo } from './ui/marco/BarraTitulo';
import { Cabecera } from './ui/marco/Cabecera';
import { Pagina } from './ui/marco/Pagina';
import { RielDeNavegacion } from './ui/marco/RielDeNavegacion';
import { SeccionEnCamino } from './ui/marco/SeccionEnCamino';
import { useArranque } from './ui/marco/useArranque';
import { useSeccionActual } from './ui/marco/useSeccionActual';
import { useTourAutomatico } from './ui/marco/useTourAutomatico';
import './ui/marco/Marco.css';

const CON_CHAT = import.meta.env.TARVI_CHAT === 'si';

export function App() {
  const { seccion, ir } = useSeccionActual();
  useArranque(seccion);
  const { esDueno, puede, sesion, cobroEnCurso, ...atajos } = useStore((t) => ({
    config: t.config,
    guardarConfig: t.guardarConfig,
    toast: t.toast,
    esDueno: t.esDueno,
    puede: t.puede,
    sesion: t.sesion,
    cobroEnCurso: t.cobroEnCurso,
  }));
  useAtajosDeTeclado({ ...atajos, ir, hayCapaAbierta, esCampoEditable });
  useTourAutomatico(seccion.id, sesion?.acceso.id, !cobroEnCurso);

  const Pantalla = PANTALLAS[seccion.id] ?? SeccionEnCamino;
  return (
    <>
      <BarraTitulo>
        {BuscadorGlobal && (
          <Suspense>
            <BuscadorGlobal actual={seccion.id} modulos={seccionesVisibles(esDueno, puede)} />
          </Suspense>
        )}
      </BarraTitulo>
      <div className="marco">
        <RielDeNavegacion actual={seccion.id} ir={ir} />
        <main className="contenido">
          <AvisoPrueba />
          {!seccion.sinTopbar && <Cabecera seccion={seccion} />}
          <Pagina seccion={seccion}>
            <Suspense>
              <Pantalla />
            </Suspense>
          </Pagina>
        </main>
      </div>
      <Suspense>
        {PanelAsistente && puede('asistente') && <PanelAsistente conChat={CON_CHAT} />}
        {ExportarPDF && puede('reportes') && <ExportarPDF />}
        {CapaDeGuia && <CapaDeGuia />}
        {CapaDeTutorial && <CapaDeTutorial />}
      </Suspense>
      <AvisosDeLaTienda />
      <Toasts />
      <CapaDeHecho />
    </>
  );
}

const Toasts = () => <ListaDeToasts toasts={useStore((t) => t.toasts)} />;
