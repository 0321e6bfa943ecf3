/*
 * Reports how each device in use is doing, judged from a log of events that is fetched again every
 * 2.5 seconds while the group is on screen. EstadoDeAparatos joins the live settings with that log
 * and draws one row per enabled device. Each row settles on the first state that applies: setup
 * incomplete, not used yet, or the outcome of its latest result. Below them, AvisosASoporte lists
 * reports from a separate source, so they show even when no device is enabled.
 */
import { useEffect, useState } from 'react';
import type { Aparato, HallazgoAparatos, SucesoBitacora } from '../../../../base/tipos/aparatos.ts';
import {
  type AjustesAparatos,
  mensajeDeAparato,
  pedirBitacora,
  queFaltaAlAparato,
  resumenDeHallazgos,
  ultimoResultadoAparato,
  useAjustesAparatos,
  useReportesEnviados,
} from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Ficha, NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { DEL_APARATO, TITULOS_DE_APARATO } from './aparatos.datos.ts';
import { conPunto, horaDeSuceso } from './frases.ts';

const CADA_MS = 2_500;
/**
 * How many events each poll asks for. A device's last result has to be among them, or its row
 * falls back to «Sin usar».
 */
const SUCESOS = 120;
const AVISOS_A_LA_VISTA = 4;

const AYUDA = (
  <>
    <p>
      Aquí ves si los aparatos que conectaste funcionan con Tarvi: si encienden, si contestan y cuándo fue la
      última vez que funcionaron bien.
    </p>
    <p>
      Si alguno falla por algo que no es de su cable o de su configuración, Tarvi le avisa solo a soporte con
      los datos técnicos del aparato (marca, modelo, cómo está conectado y qué contestó). Nunca manda lo que
      dicen tus tickets ni datos de tus ventas. No tienes que hacer nada.
    </p>
  </>
);

/** Lo que ha pasado con los aparatos, al día mientras se ve. */
function useBitacora(): readonly SucesoBitacora[] {
  // Starts empty, so until the first answer arrives an enabled and configured device reads as not
  // used.
  const [sucesos, setSucesos] = useState<readonly SucesoBitacora[]>([]);
  useEffect(() => {
    // Clearing the interval can't stop a request already under way. This flag, set to false on
    // cleanup, makes a late answer be dropped instead of written to state after the component is
    // gone.
    let viva = true;
    const pedir = () => void pedirBitacora(SUCESOS).then((nueva) => viva && setSucesos(nueva.sucesos));
    // Asked once straight away because setInterval waits a full period before its first call;
    // otherwise the rows would lack data for 2.5 seconds.
    pedir();
    const reloj = setInterval(pedir, CADA_MS);
    return () => {
      viva = false;
      clearInterval(reloj);
    };
  }, []);
  return sucesos;
}

export function EstadoDeAparatos({ hallados }: { hallados: HallazgoAparatos | null }) {
  const ajustes = useAjustesAparatos();
  const sucesos = useBitacora();
  // Pairs each device with its own switch and keeps the enabled ones in this fixed order. The
  // const assertion keeps the names as literals, so they still fit the Aparato type that
  // EstadoDeUno takes. With the printer and scale on and the drawer off, the result is ticketera,
  // bascula.
  const enUso = (
    [
      ['ticketera', ajustes.ticketera.activa],
      ['cajon', ajustes.cajon.activo],
      ['bascula', ajustes.bascula.activa],
    ] as const
  )
    .filter(([, activo]) => activo)
    .map(([aparato]) => aparato);
  return (
    <GrupoDeAjustes titulo="Estado de tus aparatos" ayuda={AYUDA}>
      <FilaDeAjuste
        titulo="En esta computadora"
        sub={resumenDeHallazgos(hallados) ?? 'Buscando lo que hay conectado…'}
      />
      {enUso.length === 0 && (
        <FilaDeAjuste
          titulo="Todavía no usas ningún aparato"
          sub="Enciende la ticketera, el cajón o la báscula arriba y pruébalos"
        />
      )}
      {enUso.map((aparato) => (
        <EstadoDeUno key={aparato} aparato={aparato} ajustes={ajustes} sucesos={sucesos} />
      ))}
      <AvisosASoporte />
    </GrupoDeAjustes>
  );
}

interface PropiedadesDeUno {
  aparato: Aparato;
  ajustes: AjustesAparatos;
  sucesos: readonly SucesoBitacora[];
}

/**
 * The order of the checks matters: missing configuration wins over any past result, so a device
 * that worked earlier but has since lost a needed setting shows «Sin terminar» rather than
 * «Funciona».
 */
function EstadoDeUno({ aparato, ajustes, sucesos }: PropiedadesDeUno) {
  const titulo = TITULOS_DE_APARATO[aparato];
  const falta = queFaltaAlAparato(aparato, ajustes);
  if (falta)
    return (
      <FilaDeAjuste titulo={titulo} sub={`Falta configurarlo: ${falta}`}>
        <Ficha tono="warn">Sin terminar</Ficha>
      </FilaDeAjuste>
    );
  const ultimo = ultimoResultadoAparato(sucesos, aparato);
  if (!ultimo)
    return (
      <FilaDeAjuste titulo={titulo} sub="Todavía no se ha usado en esta sesión. Usa su botón de probar.">
        <Ficha>Sin usar</Ficha>
      </FilaDeAjuste>
    );
  const hora = conPunto(horaDeSuceso(ultimo.ts));
  // A failed event may carry no code; 'NoSePudo' then stands in so that the row still gets a
  // message.
  return ultimo.bien ? (
    <FilaDeAjuste titulo={titulo} sub={`Funcionó bien a las ${hora}`}>
      <Ficha tono="ok">Funciona</Ficha>
    </FilaDeAjuste>
  ) : (
    <FilaDeAjuste
      titulo={titulo}
      sub={`Falló a las ${hora}`}
      aviso={mensajeDeAparato({ codigo: ultimo.codigo ?? 'NoSePudo' })}
    >
      <Ficha tono="bad">Con problema</Ficha>
    </FilaDeAjuste>
  );
}

function AvisosASoporte() {
  // Takes the first four in the order the hook gives them; the rest are left out without a count.
  const enviados = useReportesEnviados().slice(0, AVISOS_A_LA_VISTA);
  if (enviados.length === 0) return null;
  return (
    <>
      <FilaDeAjuste
        titulo="Soporte ya está enterado"
        sub={enviados.map(({ ts, aparato, codigo, folio }) => (
          <span key={`${ts}${codigo}`} className="apa-aviso">
            Ya avisamos a soporte del problema {DEL_APARATO[aparato]} ({horaDeSuceso(ts)}
            {folio ? ` · folio ${folio}` : ''}). No tienes que hacer nada.
          </span>
        ))}
      />
      {!navigator.onLine && (
        <div className="apa-abajo">
          <NotaDeEfecto tono="warn">Ahora no hay internet: el aviso sale solo en cuanto vuelva.</NotaDeEfecto>
        </div>
      )}
    </>
  );
}
