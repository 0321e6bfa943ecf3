/*
 * Draws the whole window: title bar, navigation rail, the page of the current section and the
 * layers that go on top. The section from useSeccionActual feeds the rail, the page, the search
 * box and the tour. Legal acceptance, first-run setup and sign-in are reduced to one flag, lista,
 * and until it is true the frame stays inert and the search box and assistant are not mounted. Key
 * presses go through one handler that reads the state of the layers at that moment. Pieces that
 * take nothing from App are built once at module level.
 */
import { Suspense, useDeferredValue, useEffect } from 'react';
import { flushSync } from 'react-dom';
import {
  BuscadorGlobal,
  CapaDeGuia,
  CapaDeTutorial,
  ExportarPDF,
  PANTALLAS,
  PanelAsistente,
  prepararSecciones,
} from './pantallas.ts';
import { type IdSeccion, seccionesVisibles } from './reglas/configuracion/secciones.ts';
import { atenderAtajo } from './state/atajos/atenderAtajo.ts';
import { EN_BANCO } from './state/banco.ts';
import { useStore } from './state/publicar/useStore.tsx';
import { CapaDeHecho } from './ui/componentes/avisos/CapaDeHecho.tsx';
import { ListaDeToasts } from './ui/componentes/avisos/ListaDeToasts.tsx';
import { estaEnPantalla } from './ui/componentes/capas/EnPantalla.ts';
import { capaDeArriba, ultimaCapa } from './ui/componentes/capas/pilaDeCapas.ts';
import { esCampoEditable } from './ui/componentes/comunes/campos.ts';
import { useEnCamino } from './ui/componentes/teclado/useEnCamino.ts';
import { useTeclas } from './ui/componentes/teclado/useTeclas.ts';
import { AvisoPrueba } from './ui/marco/AvisoPrueba.tsx';
import { AvisosDeLaTienda } from './ui/marco/AvisosDeLaTienda.tsx';
import { FranjasSesion } from './ui/marco/acceso/FranjasSesion.tsx';
import { PantallaAcceso } from './ui/marco/acceso/PantallaAcceso.tsx';
import { BarraTitulo } from './ui/marco/BarraTitulo.tsx';
import { EstaComputadora } from './ui/marco/computadoras/EstaComputadora.tsx';
import { FranjaDeDiarioPerdido } from './ui/marco/FranjaDeDiarioPerdido.tsx';
import { FranjaDeDisco } from './ui/marco/FranjaDeDisco.tsx';
import { FranjaDeLlegada } from './ui/marco/FranjaDeLlegada.tsx';
import { FranjaDeRestauracion } from './ui/marco/FranjaDeRestauracion.tsx';
import { usePorAceptar } from './ui/marco/legal/PuertaLegal.tsx';
import { Pagina } from './ui/marco/Pagina.tsx';
import { guardarInicio, usarLlave } from './ui/marco/primerArranque/guardarInicio.ts';
import { PrimerArranque } from './ui/marco/primerArranque/PrimerArranque.tsx';
import { usePrimerArranque } from './ui/marco/primerArranque/usePrimerArranque.ts';
import { RielDeNavegacion } from './ui/marco/RielDeNavegacion.tsx';
import { useArranque } from './ui/marco/useArranque.ts';
import { useSeccionActual } from './ui/marco/useSeccionActual.ts';
import { type Momento, useTourAutomatico } from './ui/marco/useTourAutomatico.ts';
import { BannerDeActualizacion } from './ui/secciones/configuracion/actualizaciones/BannerDeActualizacion.tsx';
import './ui/marco/Marco.css';

/** Apagado, del asistente no se carga nada. La página de pruebas lo abre con `?chat`. */
const CON_CHAT =
  import.meta.env.TARVI_CHAT === 'si' || (EN_BANCO && new URLSearchParams(location.search).has('chat'));

export function App() {
  const { seccion, ir } = useSeccionActual();
  // After the named fields are taken out, tienda holds config, guardarConfig and toast, and it is
  // spread whole into the shortcut context below. A field added to this selector but not pulled
  // out by name will reach atenderAtajo too.
  const { esDueno, puede, protegido, sesion, cobroEnCurso, ...tienda } = useStore((t) => ({
    config: t.config,
    guardarConfig: t.guardarConfig,
    toast: t.toast,
    esDueno: t.esDueno,
    puede: t.puede,
    protegido: t.protegido,
    sesion: t.sesion,
    cobroEnCurso: t.cobroEnCurso,
  }));

  // Lo que se atiende antes de usar la tienda, en este orden.
  const porAceptar = usePorAceptar();
  const pasoDeInicio = usePrimerArranque();
  // The step is compared with null, not tested for truth, so a falsy step would still hold the
  // store back.
  const porEmpezar = porAceptar || pasoDeInicio !== null;
  // A store without protection needs no session: protegido false with sesion null gives porEntrar
  // false, and lista is true once nothing is left to accept or set up. With protegido true, the
  // same null session makes lista false.
  const porEntrar = protegido && sesion === null;
  const lista = !porEmpezar && !porEntrar;

  useEffect(prepararSecciones, []);
  useArranque(seccion, lista);
  // Una tecla se obedece en el momento, aunque la sección anterior todavía se esté dibujando.
  const irYa = (modulo: string) => flushSync(() => ir(modulo));
  // The context is built inside the handler, so the top layer, the focused field and the
  // assistant's presence are read when the key arrives, not when App last rendered. Reading them
  // outside would leave them stale, because a layer can open without App rendering again.
  useTeclas('atajo', true, (evento) =>
    atenderAtajo(evento, {
      ...tienda,
      ir: irYa,
      tapada: capaDeArriba() !== null,
      conAsistente: estaEnPantalla('asistente'),
      escribiendo: esCampoEditable(),
      ultimaCapa: ultimaCapa(),
    }),
  );

  // The gates come one at a time: PrimerArranque waits until porAceptar is false, and ACCESO until
  // setup is finished as well. The assistant is keyed by session, so a change of session mounts a
  // new one and drops the state of the last. ExportarPDF depends on the permission alone, not on
  // lista.
  return (
    <>
      <BarraTitulo>
        {lista && (
          <Suspense>
            <BuscadorGlobal actual={seccion.id} modulos={seccionesVisibles(esDueno, puede)} />
          </Suspense>
        )}
      </BarraTitulo>
      {/* Mientras algo tape la tienda, el teclado no llega a lo de abajo: un Enter abriría la caja. */}
      <div className="marco" inert={!lista}>
        <RielDeNavegacion actual={seccion.id} ir={ir} />
        <main className="contenido">
          {FRANJAS_PRIMERAS}
          {seccion.id !== 'pos' && <FranjaDeLlegada />}
          {FRANJAS_DE_LA_PERSONA}
          <Pagina seccion={seccion} dibujar={dibujarSeccion} />
        </main>
        {ACTUALIZACION}
      </div>
      <Suspense>
        {CON_CHAT && lista && puede('asistente') && <PanelAsistente key={sesion?.sesionId} />}
        {puede('reportes') && <ExportarPDF />}
      </Suspense>
      {pasoDeInicio !== null && !porAceptar && (
        <PrimerArranque
          desde={pasoDeInicio}
          alUsarLlave={usarLlave}
          alGuardarConfig={(datos) => guardarInicio(tienda.guardarConfig, datos)}
        />
      )}
      {!porEmpezar && ACCESO}
      <EstaComputadora bloqueada={porEmpezar} />
      {LO_DE_ENCIMA}
      <TourAutomatico modulo={seccion.id} {...{ perfil: sesion?.acceso.id, esDueno, lista, cobroEnCurso }} />
    </>
  );
}

/** Aparte: sigue al ticket, y con cada cliente se dibujaría todo el marco. */
function TourAutomatico({ modulo, ...momento }: Momento & { modulo: IdSeccion }) {
  // With no session open, perfil arrives here as undefined.
  useTourAutomatico(modulo, momento);
  return null;
}

/** Un aviso puede esperar al siguiente cuadro: lo que avisa se ve primero. */
const Toasts = () => <ListaDeToasts toasts={useDeferredValue(useStore((t) => t.toasts))} />;

/* Lo que no depende de la sección se arma una sola vez: cambiar de una a otra no lo vuelve a dibujar. */
const FRANJAS_PRIMERAS = (
  <>
    <AvisoPrueba />
    <FranjaDeDisco />
    <FranjaDeDiarioPerdido />
  </>
);
/**
 * Kept apart from the first group because FranjaDeLlegada goes between the two, and that one is
 * left out while the section is pos.
 */
const FRANJAS_DE_LA_PERSONA = (
  <>
    <FranjasSesion />
    <FranjaDeRestauracion />
  </>
);
/**
 * React skips an element whose reference has not changed, so these constants redraw just for their
 * own state or context. They may sit below App because it reads them when it renders, after the
 * module has finished loading.
 */
const ACTUALIZACION = <BannerDeActualizacion />;
/**
 * App mounts this whenever nothing is left to accept or set up, even with a session open;
 * porEntrar is not checked there.
 */
const ACCESO = <PantallaAcceso />;
/**
 * The inner Suspense keeps a wait for the guide or the tutorial to itself, so the notices and
 * toasts beside it stay on screen.
 */
const LO_DE_ENCIMA = (
  <>
    <AvisosDeLaTienda />
    <Suspense>
      <CapaDeGuia />
      <CapaDeTutorial />
    </Suspense>
    <Toasts />
    <CapaDeHecho />
  </>
);

/**
 * Being outside App, it keeps the same reference on each render. The component is looked up in a
 * table rather than created here, so redrawing the same section does not remount it.
 */
function dibujarSeccion(id: IdSeccion) {
  const Pantalla = PANTALLAS[id];
  return (
    <Suspense fallback={<Cargando />}>
      <Pantalla />
    </Suspense>
  );
}

/**
 * Mounted just while the section's screen is suspended, so the hook's true lasts as long as that
 * wait; it draws nothing itself.
 */
const Cargando = () => {
  useEnCamino(true);
  return null;
};
