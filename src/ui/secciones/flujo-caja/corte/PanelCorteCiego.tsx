/*
 * Takes a person through closing the cash box without showing the expected amount. The outer panel
 * picks a screen from its props and the store: the cut just made, a closed box to open, or the
 * count, which moves between start, counting and confirming. The count saves itself in a
 * module-level map as it changes, so it can be resumed after the component goes away. It also
 * tells the parent when counting starts and stops, so that a changed setting does not replace the
 * panel halfway. The finished cut comes back from the parent as a prop.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Corte } from '../../../../base/tipos/caja.ts';
import type { Pesos } from '../../../../base/tipos/comunes.ts';
import {
  avisoAlContar,
  DEJAS_DE_MAS,
  escribioCero,
  repartoDelCierre,
} from '../../../../reglas/caja/cierre.ts';
import { totalArqueo } from '../../../../reglas/configuracion/denominaciones.ts';
import { TAREAS } from '../../../../reglas/configuracion/tareas.datos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import type { ValorTienda } from '../../../../state/tienda/tienda.ts';
import { AperturaDeCaja } from '../../../compartido/caja/AperturaDeCaja.tsx';
import { AvisoCerrarSesion } from '../../../compartido/caja/AvisoCerrarSesion.tsx';
import {
  type Arqueo,
  RejillaDenominaciones,
  TotalContado,
} from '../../../compartido/caja/RejillaDenominaciones.tsx';
import { useCajonAutomatico } from '../../../compartido/caja/useCajonParaContar.ts';
import { useEsperadoAlEmpezar } from '../../../compartido/caja/useEsperadoAlEmpezar.ts';
import { useCallarAlCambiar } from '../../../componentes/capas/callarDobleClic.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';
import { useCamposDeDinero } from '../../../componentes/dinero/useCamposDeDinero.ts';
import { IconAlert, IconCash, IconCheck, IconLock, type Icono } from '../../../componentes/iconos/iconos.ts';
import { BotonCorreoCorte } from './BotonCorreoCorte.tsx';
import './PanelCorteCiego.css';

export interface PropiedadesDeCorteCiego {
  /** El que se acaba de hacer. */
  corte: Corte | null;
  /** No se enseña: solo se avisa si cambia mientras se cuenta. null mientras llegan las ventas del turno. */
  esperado: Pesos | null;
  onAbrir: ValorTienda['abrirCaja'];
  /**
   * In PanelCorte this is hacerCorte: the new cut arrives through the corte prop, and the value
   * returned by the call is not used here.
   */
  onCerrar: ValorTienda['cerrarCaja'];
  /** Ya se leyó que el turno quedó cerrado. */
  onListo: () => void;
  /** Avisa cuando empieza y cuando deja de contar. */
  alContar: (contando: boolean) => void;
}

/** Quien cierra cuenta sin ver nunca cuánto debería haber. */
export function PanelCorteCiego({ corte, onAbrir, onListo, ...conteo }: PropiedadesDeCorteCiego) {
  const caja = useStore((t) => t.caja);
  const persona = useStore((t) => t.usuario.id);
  // Has to come before the open check: once the cut is made the box is closed, and the person
  // would be sent to the opening screen without reading the result.
  if (corte) return <CorteHecho corte={corte} onListo={onListo} />;
  if (!caja.abierta) return <CajaPorAbrir onAbrir={onAbrir} />;
  // Otro turno es otro arqueo, y otra persona cuenta el suyo: lo que se iba contando no sirve.
  const turno = caja.desde?.getTime();
  // The key remounts the count when the shift or the person changes. This matters because the
  // saved count is read only on mount; without it, one person's pieces would stay on screen and be
  // saved under the next one's id.
  return <ArqueoCiego key={`${turno} ${persona}`} {...{ turno, persona, ...conteo }} />;
}

interface ArqueoAMedias {
  /**
   * Opening time in milliseconds, compared on return to know whether the saved count is still of
   * this shift.
   */
  turno: number | undefined;
  conteo: Arqueo;
  /**
   * Kept as typed, not as a number, so that an unanswered field can be told from a 0.
   */
  queda: string;
  /** Lo que debería haber en el cajón cuando lo empezó. */
  alEmpezar: Pesos | null;
}

/** Lo último que contó cada persona: si a medias se asoma a otra parte, al regresar no empieza de nuevo. */
const aMedias = new Map<string, ArqueoAMedias>();

interface PropiedadesDeCuadro {
  /** Para contar, que necesita más lugar. */
  ancho?: boolean;
  /** La caja cerrada lleva su toldo. */
  toldo?: boolean;
  icono?: Icono;
  tono?: 'ok' | 'warn';
  titulo: string;
  texto: ReactNode;
  children: ReactNode;
}

/** Una sola cosa por hacer, al centro. */
function Cuadro({ ancho, toldo, icono: Dibujo, tono, titulo, texto, children }: PropiedadesDeCuadro) {
  // Each step has its own title, so the title tells the hook when the box has turned into another
  // one, with different buttons in the same place.
  useCallarAlCambiar(titulo);
  return (
    <div className="ciego">
      <section className="card ciego-cuadro" data-ancho={ancho} data-tono={tono}>
        {toldo && <div className="toldo toldo-caja" />}
        {Dibujo && <Dibujo size={40} />}
        <h3>{titulo}</h3>
        <p>{texto}</p>
        {children}
      </section>
    </div>
  );
}

/**
 * Repeats only the amount declared; neither the expected amount nor the difference is shown, so
 * the count stays blind after closing too.
 */
function CorteHecho({ corte, onListo }: { corte: Corte; onListo: () => void }) {
  return (
    <Cuadro
      icono={IconCheck}
      tono="ok"
      titulo="Turno cerrado"
      texto={`Quedó registrado que declaraste ${formatearPesos(corte.contado)} en el cajón. El turno está cerrado y ya no se puede modificar.`}
    >
      <div className="ciego-botones">
        <Boton autoFocus onClick={onListo}>
          Entendido
        </Boton>
        <BotonCorreoCorte corte={corte} desnudo />
      </div>
    </Cuadro>
  );
}

function CajaPorAbrir({ onAbrir }: Pick<PropiedadesDeCorteCiego, 'onAbrir'>) {
  // Has its own flag because PanelCorte returns before drawing its windows when the cut is blind.
  const [abriendo, setAbriendo] = useState(false);
  return (
    <Cuadro
      toldo
      icono={IconCash}
      titulo="La caja está cerrada"
      texto="Antes del primer cliente hay que decir con cuánto dinero empiezas. Cuenta el cajón y captura ese total."
    >
      <Boton tipo="principal" tamano="cobrar" data-guia="fc-abrir" onClick={() => setAbriendo(true)}>
        {TAREAS['abrir-caja'].nombre}
      </Boton>
      <AperturaDeCaja open={abriendo} onClose={() => setAbriendo(false)} onOk={onAbrir} />
    </Cuadro>
  );
}

/**
 * Holds the state of all three steps, so going from confirming to counting, or back to the start,
 * loses nothing that was typed.
 */
function ArqueoCiego({
  turno,
  persona,
  esperado,
  onCerrar,
  alContar,
}: Pick<PropiedadesDeCorteCiego, 'esperado' | 'onCerrar' | 'alContar'> &
  Pick<ArqueoAMedias, 'turno'> & { persona: string }) {
  const enLaTienda = useStore((t) => t.config.caja.denominaciones);
  // A copy of the store's denominations, so the rows do not change under someone who is counting.
  const [denominaciones, setDenominaciones] = useState(enLaTienda);
  const [paso, setPaso] = useState<'inicio' | 'contar' | 'confirmar'>('inicio');
  const contando = paso !== 'inicio';
  // Before counting starts the copy follows the store. Setting state during render makes React
  // repeat the render at once with the new list, and the comparison stops it from looping. Once
  // counting, a removed denomination keeps its row and its pieces.
  if (!contando && denominaciones !== enLaTienda) setDenominaciones(enLaTienda);
  useEffect(() => {
    alContar(contando);
    // Without this the parent would go on believing that a count is in progress after the panel is
    // gone, and would stay in blind mode. The parent passes a state setter, which is stable; a new
    // function on each render would run this off and on every time.
    return () => alContar(false);
  }, [contando, alContar]);
  // Read once, on mount. An entry from another shift is ignored here and then overwritten by the
  // saving effect, so the map holds at most one count per person.
  const [llevaba] = useState(() => {
    const suyo = aMedias.get(persona);
    return suyo?.turno === turno ? suyo : null;
  });
  const [conteo, setConteo] = useState<Arqueo>(llevaba?.conteo ?? {});
  const [queda, setQueda] = useState(llevaba?.queda ?? '');
  // Quien se asomó a otra parte sigue contando lo que llevaba.
  const empezado = contando || Object.values(conteo).some(Boolean);
  // Resuming passes on the amount saved at the first start, so movements made while away still
  // count. With 500 expected at the start and 39 added meanwhile, 500 is compared with 539 and the
  // notice appears.
  const alEmpezar = useEsperadoAlEmpezar(empezado, esperado, llevaba?.alEmpezar);
  const aviso = avisoAlContar(alEmpezar, esperado, true);
  // Shown both while counting and when confirming, since money can move in either step.
  const nota = aviso && <NotaDeEfecto tono="warn">{aviso}</NotaDeEfecto>;
  // Saves after each change and not on leaving, so nothing depends on how the panel goes away. The
  // map lives in memory: reloading the page loses it.
  useEffect(() => {
    aMedias.set(persona, { turno, conteo, queda, alEmpezar });
  }, [persona, turno, conteo, queda, alEmpezar]);
  const campos = useCamposDeDinero();
  // Active only in the counting step; the start and the confirmation pass false.
  useCajonAutomatico(paso === 'contar');

  const total = totalArqueo(conteo, denominaciones);
  // A total of 0 looks the same for a drawer counted as empty and for a grid nobody filled in, so
  // the typed values are looked at as well.
  const vacio = escribioCero(Object.values(conteo));
  // The part that stays is whatever was typed, so no preset fund is passed. Counting three of 200
  // and leaving 500 splits 600 with 500 kept. listo opens the way to confirming, while dejaDeMas
  // only brings out a warning.
  const reparto = repartoDelCierre(total, { opcion: 'personalizado', fondo: 0, escrito: queda, vacio });

  if (paso === 'inicio') {
    return (
      <Cuadro
        icono={IconLock}
        titulo="Hacer corte"
        texto="Cuando termines tu turno, cuenta todo el dinero del cajón y captúralo aquí. Es lo único que tienes que hacer: el sistema se encarga del resto."
      >
        <AvisoCerrarSesion />
        <Boton tipo="principal" tamano="cobrar" data-guia="fc-corte" onClick={() => setPaso('contar')}>
          {TAREAS['cerrar-caja'].nombre}
        </Boton>
      </Cuadro>
    );
  }
  // The shift is closed only from this step. The breakdown is sent as a copy, so the cut does not
  // share its object with the state. If closing gives null, no cut arrives and the person stays
  // here with the count intact.
  if (paso === 'confirmar') {
    return (
      <Cuadro
        icono={IconAlert}
        tono="warn"
        titulo="Confirma tu conteo"
        texto={
          <>
            Estás declarando <strong>{formatearPesos(total)}</strong>. ¿Estás seguro? Te recomendamos volver a
            contar. Una vez aceptado, el turno se cerrará y no podrás modificarlo.
          </>
        }
      >
        {nota}
        <div className="ciego-botones">
          <Boton onClick={() => setPaso('contar')}>Volver a contar</Boton>
          <Boton
            tipo="principal"
            autoFocus
            onClick={() => onCerrar(total, { queda: reparto.queda, desglose: { ...conteo }, ciego: true })}
          >
            Sí, cerrar el turno
          </Boton>
        </div>
      </Cuadro>
    );
  }
  // Going back from here keeps the pieces but ends the counting state, so from then on the parent
  // and the denominations follow the current settings again.
  return (
    <Cuadro
      ancho
      titulo="¿Cuánto dinero hay en el cajón?"
      texto="Cuenta por montones y anota cuántas piezas hay de cada uno."
    >
      <div className="ciego-conteo" ref={campos}>
        <RejillaDenominaciones
          autoFocus
          conteo={conteo}
          setConteo={setConteo}
          denominaciones={denominaciones}
        />
        <div className="ciego-lado">
          <TotalContado total={total} />
          <Campo
            label="¿Cuánto dejas en el cajón para mañana?"
            hint="El resto se retira. Si no dejas nada, escribe 0."
          >
            <CampoDinero value={queda} onChange={(e) => setQueda(e.target.value)} />
          </Campo>
          {reparto.dejaDeMas && <NotaDeEfecto tono="warn">{DEJAS_DE_MAS}</NotaDeEfecto>}
          {nota}
          <div className="ciego-botones">
            <Boton tipo="discreto" onClick={() => setPaso('inicio')}>
              Volver
            </Boton>
            <Boton tipo="principal" disabled={!reparto.listo} onClick={() => setPaso('confirmar')}>
              Cerrar turno
            </Boton>
          </div>
        </div>
      </div>
    </Cuadro>
  );
}
