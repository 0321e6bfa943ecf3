/*
 * Presents the outcome of an automatic connection, with one half for the printer and one for the
 * scale. Each half either confirms the device and offers its test, or explains what to do when
 * none was found. The result supplies what was detected, while choices made here go to the shared
 * settings.
 */
import {
  ajustarAparato,
  OPCIONES_PETICION,
  type ResultadoDeConectar,
  useAjustesAparatos,
} from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste } from '../../../componentes/controles/Ajustes.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { ANCHOS_DE_PAPEL, TIPOS_DE_CONEXION_IMPRESORA } from './aparatos.datos.ts';
import { OpcionesAparato } from './controles.tsx';
import { PreguntaCajon } from './PreguntaCajon.tsx';
import { ProbarBascula } from './ProbarBascula.tsx';
import { ProbarTicketera } from './ProbarTicketera.tsx';
import { SinTicketera } from './SinTicketera.tsx';

/** Lo que quedó puesto al conectar, y qué hacer con lo que no se encontró. */
export const LoEncontrado = ({ resultado }: { resultado: ResultadoDeConectar }) => (
  <>
    {resultado.ticketera ? <Ticketera {...resultado.ticketera} /> : <SinTicketera resultado={resultado} />}
    {resultado.bascula ? <Bascula {...resultado.bascula} /> : <SinBascula resultado={resultado} />}
  </>
);

/**
 * papelSeguro tells whether the paper width is already certain; when it isn't, the user is asked
 * before testing. The drawer question comes last and appears just in this branch, since the drawer
 * hangs from the printer.
 */
function Ticketera({ nombre, via, papelSeguro }: NonNullable<ResultadoDeConectar['ticketera']>) {
  // Read from the live settings and not from the result, so the chosen option changes as soon as
  // ajustarAparato stores it. A value other than '58' is shown as 80.
  const { papel } = useAjustesAparatos().ticketera;
  return (
    <>
      <FilaDeAjuste
        titulo="Tu ticketera"
        sub={`Encontré ${nombre}, ${TIPOS_DE_CONEXION_IMPRESORA[via]}. Ya quedó puesta.`}
      >
        <Ficha tono="ok">Lista</Ficha>
      </FilaDeAjuste>
      {!papelSeguro && (
        <FilaDeAjuste titulo="¿Qué papel usa?" sub="Mide el rollo de tu ticketera">
          <OpcionesAparato
            nombre="Qué papel usa"
            opciones={ANCHOS_DE_PAPEL}
            valor={papel === '58' ? '58' : '80'}
            alElegir={(ancho) => ajustarAparato('ticketera', { papel: ancho })}
          />
        </FilaDeAjuste>
      )}
      <ProbarTicketera />
      <PreguntaCajon />
    </>
  );
}

function Bascula({ com, cfg }: NonNullable<ResultadoDeConectar['bascula']>) {
  // Describes the detected request mode by its catalogue name. An id with no entry falls back to
  // «contesta», so on COM3 the row would read «La encontré en COM3: contesta».
  const como = OPCIONES_PETICION.find(({ id }) => id === cfg.peticion)?.nombre ?? 'contesta';
  return (
    <>
      <FilaDeAjuste titulo="Tu báscula" sub={`La encontré en ${com}: ${como}. Ya quedó puesta.`}>
        <Ficha tono="ok">Lista</Ficha>
      </FilaDeAjuste>
      <ProbarBascula />
    </>
  );
}

/**
 * The advice depends on whether the search saw a serial port. A missing finding and an empty port
 * list both make the condition falsy and lead to the text that says there is no COM port.
 */
const SinBascula = ({ resultado }: { resultado: ResultadoDeConectar }) => (
  <FilaDeAjuste
    titulo="Báscula"
    sub="No encontré ninguna báscula con cable de datos."
    aviso={
      resultado.hallados?.puertos.length
        ? 'Si tu báscula escribe el peso como un teclado al apretarle un botón, no necesita nada: ya funciona en la caja. Si tiene cable de datos, revisa que esté encendida y bien conectada, y vuelve a buscar.'
        : 'No hay ningún puerto COM en esta computadora. Si tu báscula escribe el peso como un teclado, ya funciona en la caja. Si tiene cable de datos, conéctalo y vuelve a buscar.'
    }
  />
);
