/*
 * Shows the installed version with a button to search for updates, the version waiting to be
 * installed if there is one, and the history of changes. It all hangs on the phase in the shared
 * update state: the buttons call actions on that state, and the new phase redraws the screen.
 * Downloading and installing are separate steps here, each with its own button. Outside the
 * installed app, a short explanation takes the place of the whole screen.
 */
import type { VersionNueva } from '../../../../base/tipos/actualizaciones.ts';
import {
  type Actualizaciones,
  buscarActualizacion,
  descargarActualizacion,
  useActualizaciones,
} from '../../../../state/actualizaciones/actualizaciones.ts';
import { useAterrizar } from '../../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { Avance } from '../../../componentes/datos/Avance.tsx';
import { fechaDeVersion, haceCuanto, tamanoDeDescarga } from './formatos.ts';
import { ListasDeCambios } from './ListasDeCambios.tsx';
import { useInstalar } from './useInstalar.ts';
import './PantallaActualizaciones.css';

/**
 * Phases in which a search cannot be started by hand. 'lista' is among them, so a version already
 * downloaded goes on to its install step; 'error' is not, so the search can be repeated.
 */
const OCUPADAS = ['buscando', 'descargando', 'lista', 'instalando'];
/**
 * The order matters: ListasDeCambios matches titles to lists by position, additions first and
 * corrections second.
 */
const TITULOS: [string, string] = ['Se agregó', 'Se corrigió'];

/** La versión de esta computadora, la que sigue y todas las anteriores. */
export function PantallaActualizaciones() {
  const estado = useActualizaciones();
  useAterrizar('configuracion', ({ vista }) => vista === 'actualizaciones');
  const { fase, versionActual = '', error, nueva, historial } = estado;

  // This return has to stay below the hooks above. React needs the same hooks in the same order on
  // each render, and the phase can change between renders.
  if (fase === 'no-disponible') {
    return (
      <p className="actualizaciones-intro">
        Las actualizaciones solo funcionan en <strong>la app instalada</strong>. Aquí, en desarrollo, la app
        se actualiza sola con cada cambio del código.
      </p>
    );
  }
  return (
    <>
      <p className="actualizaciones-intro">
        Actualizar <strong>no toca tus datos</strong>. Tus productos, ventas, clientes y la caja quedan
        exactamente como están. Solo cambia el programa.
      </p>
      <GrupoDeAjustes titulo="Este equipo">
        <FilaDeAjuste titulo={`Tarvi ${versionActual}`} sub={comoVa(estado)}>
          <Boton disabled={OCUPADAS.includes(fase)} onClick={() => void buscarActualizacion()}>
            {fase === 'buscando' ? 'Buscando…' : 'Buscar ahora'}
          </Boton>
        </FilaDeAjuste>
      </GrupoDeAjustes>
      {fase === 'error' && error && <NotaDeEfecto tono="bad">{error.mensaje}</NotaDeEfecto>}
      {nueva && <VersionPorInstalar estado={estado} nueva={nueva} />}
      <GrupoDeAjustes titulo="Historial de cambios">
        {historial.map(({ version, fecha, notas }) => (
          <FilaDeAjuste
            key={version}
            apilado
            titulo={`${version} · ${notas?.titulo ?? ''}`}
            sub={fechaDeVersion(fecha)}
          >
            {notas && <ListasDeCambios notas={notas} titulos={TITULOS} />}
          </FilaDeAjuste>
        ))}
        {historial.length === 0 && (
          <FilaDeAjuste titulo="Sin novedades registradas" sub="Aquí aparecerá lo que traiga cada versión." />
        )}
      </GrupoDeAjustes>
    </>
  );
}

/**
 * The order of the checks decides the text. Searching, error and up to date go before nueva, so a
 * failed check is reported even when a version is known. The phases left over, such as
 * 'descargando' or 'lista', announce that version.
 */
function comoVa({ fase, ultimaRevision, nueva }: Actualizaciones): string {
  // Empty when there has been no check yet. The last line relies on that to explain the automatic
  // checks instead of showing 'Revisado' with nothing after it.
  const cuando = haceCuanto(ultimaRevision);
  if (fase === 'buscando') return 'Buscando…';
  if (fase === 'error') return 'La última revisión no terminó bien';
  if (fase === 'al-dia') return `Estás al día · revisado ${cuando}`;
  if (nueva) return `Hay una versión nueva: ${nueva.version}`;
  return cuando ? `Revisado ${cuando}` : 'Se revisa sola al abrir la app y cada 6 horas';
}

function VersionPorInstalar({ estado, nueva }: { estado: Actualizaciones; nueva: VersionNueva }) {
  // Notes of a version marked as not visible are treated as if there were none: the subtitle
  // becomes the general sentence and no lists are drawn.
  const notas = nueva.visible ? nueva.notas : null;
  return (
    <GrupoDeAjustes titulo="Versión nueva">
      <FilaDeAjuste
        apilado
        titulo={`Tarvi ${nueva.version}`}
        sub={notas?.titulo ?? 'Mejoras internas de funcionamiento'}
      >
        {notas && <ListasDeCambios notas={notas} titulos={TITULOS} />}
        <QueSigue estado={estado} nueva={nueva} />
      </FilaDeAjuste>
    </GrupoDeAjustes>
  );
}

/**
 * Draws the next step for the current phase. It is mounted only when there is a new version, so an
 * error without one shows just the message and the search button at the top of the screen.
 */
function QueSigue({ estado, nueva }: { estado: Actualizaciones; nueva: VersionNueva }) {
  // Changes only the sentence about signing in again after the restart, not whether the install is
  // allowed.
  const protegido = useStore((t) => t.protegido);
  const { impedimento, instalando, instalar } = useInstalar();
  switch (estado.fase) {
    // The text depends on the two sizes: a download of 2 MB for a 9 MB installer says that only
    // the changes come down, while equal sizes give the sentence about selling meanwhile.
    case 'disponible':
      return (
        <div className="actualizaciones-paso">
          <Boton tipo="principal" onClick={() => void descargarActualizacion()}>
            Descargar · {tamanoDeDescarga(nueva.descarga)}
          </Boton>
          <span>
            {nueva.descarga < nueva.tamano
              ? `Solo baja lo que cambió (el instalador completo pesa ${tamanoDeDescarga(nueva.tamano)}).`
              : 'Puedes seguir vendiendo mientras se descarga.'}
          </span>
        </div>
      );
    case 'descargando':
      return <Progreso estado={estado} nueva={nueva} />;
    // The button is disabled both by an impediment and by an install already started, so a second
    // tap cannot start another. The impediment is also written below, because a grey button alone
    // does not explain what to do.
    case 'lista':
      return (
        <>
          <div className="actualizaciones-paso">
            <Boton tipo="principal" disabled={impedimento !== null || instalando} onClick={instalar}>
              Instalar y reiniciar
            </Boton>
            <span>
              Descargada y verificada. La app se cierra, se instala y vuelve a abrir sola
              {protegido && '; al volver se inicia sesión otra vez'}.
            </span>
          </div>
          {impedimento && <NotaDeEfecto tono="warn">{impedimento}</NotaDeEfecto>}
        </>
      );
    // Trying again starts from the search and not from the download. The message itself is not
    // repeated here, since the screen already shows it above.
    case 'error':
      return (
        <div className="actualizaciones-paso">
          <Boton onClick={() => void buscarActualizacion()}>Volver a intentar</Boton>
        </div>
      );
    case 'instalando':
      return <p>Instalando… la app se cerrará en un momento.</p>;
    // Covers the phases with no step to take, such as 'buscando'.
    default:
      return null;
  }
}

function Progreso({ estado: { progreso }, nueva }: { estado: Actualizaciones; nueva: VersionNueva }) {
  // Progress may still be null when the download begins, so all three start at 0. A total of 0
  // counts as unknown, and the size announced with the version is shown in its place. At 42.7 the
  // bar gets 0.427 and the label reads '42 %'.
  const { bytes = 0, total = 0, porcentaje = 0 } = progreso ?? {};
  return (
    <div className="actualizaciones-avance">
      <Avance
        nombre={`Descargando · ${tamanoDeDescarga(bytes)} de ${tamanoDeDescarga(total || nueva.descarga)}`}
        avance={porcentaje / 100}
        detalle={`${Math.floor(porcentaje)} %`}
      />
      <p>Puedes seguir vendiendo mientras se descarga.</p>
    </div>
  );
}
