/*
 * Draws the settings group for the scale: a switch to use it and, while that is on, how it is
 * connected, how it gives the weight, its unit, and the rows that search for it and test it.
 * Values come from useAjustesAparatos and changes go out through `ajustar`, so the components here
 * keep no state of their own. The connection picks which block follows: address and port for
 * 'red', otherwise serial port, speed and framing. Choosing how the weight is requested can also
 * rewrite the serial settings.
 */
import type { PuertoClasificado } from '../../../../base/tipos/aparatos.ts';
import {
  type AjustesBascula as Ajustes,
  ajustarAparato,
  CONEXIONES_BASCULA,
  OPCIONES_PETICION,
  OPCIONES_UNIDAD,
  useAjustesAparatos,
} from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Interruptor } from '../../../componentes/controles/Interruptor.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { TRAMAS_DE_BASCULA } from './aparatos.datos.ts';
import { BuscarBascula } from './BuscarBascula.tsx';
import { CampoTextoAjuste, OpcionesAparato, SelectorDeBaudios, SelectorDePuerto } from './controles.tsx';
import { ProbarBascula } from './ProbarBascula.tsx';

/**
 * Takes just the fields that change, so each control sends its own and needs no copy of the other
 * scale settings.
 */
const ajustar = (cambios: Partial<Ajustes>) => ajustarAparato('bascula', cambios);

const AYUDA = (
  <>
    <p>
      Con la báscula conectada, al vender algo que se pesa el peso entra solo en la ventana de la caja. Sirven
      las básculas con salida de datos (Torrey, Rhino, CAS y parecidas).
    </p>
    <p>
      Si tu báscula <strong>escribe el peso como un teclado</strong> al apretarle un botón, no necesita nada
      de esto: ya funciona en el campo de los kilos.
    </p>
  </>
);

export function AjustesBascula({ puertos }: { puertos: readonly PuertoClasificado[] }) {
  // The stored settings decide what is drawn below: `activa` hides or shows everything after the
  // first switch, and `conexion` chooses between PorRed and PorSerie.
  const { bascula } = useAjustesAparatos();

  /** Cada protocolo tiene su velocidad y sus bits de fábrica. */
  const elegirPeticion = (id: string) => {
    // The selector gives back an id as a string; finding its entry recovers both the typed id and
    // the `sugerido` values tied to it. An id that is not in the list changes nothing.
    const opcion = OPCIONES_PETICION.find((una) => una.id === id);
    // Over a serial port the suggested values travel in the same call as the new protocol,
    // replacing whatever was set for those fields. Over the network the condition is false, and
    // spreading false adds no fields, so just `peticion` changes and the serial settings stay as
    // they were.
    if (opcion) ajustar({ peticion: opcion.id, ...(bascula.conexion === 'serie' && opcion.sugerido) });
  };

  return (
    <GrupoDeAjustes titulo="Báscula" ayuda={AYUDA}>
      <FilaDeAjuste titulo="Usar una báscula" sub="El peso entra solo al vender por kilo">
        <Interruptor
          etiqueta="Usar una báscula"
          on={bascula.activa}
          onChange={(activa) => ajustar({ activa })}
        />
      </FilaDeAjuste>
      {bascula.activa && (
        <>
          <FilaDeAjuste titulo="Cómo está conectada" apilado>
            <OpcionesAparato
              nombre="Cómo está conectada la báscula"
              opciones={CONEXIONES_BASCULA}
              valor={bascula.conexion}
              alElegir={(conexion) => ajustar({ conexion })}
            />
          </FilaDeAjuste>
          {bascula.conexion === 'red' ? (
            <PorRed bascula={bascula} />
          ) : (
            <PorSerie bascula={bascula} puertos={puertos} />
          )}
          <FilaDeAjuste
            titulo="Cómo da el peso"
            sub="Si al probar no llega nada, prueba otra"
            ayuda="Unas básculas mandan el peso todo el tiempo; a otras hay que pedírselo. Lo dice el manual, en la parte de «comunicación» o «RS-232». Si no lo tienes, prueba una por una con el botón de abajo."
          >
            <Selector
              etiqueta="Cómo da el peso"
              value={bascula.peticion}
              opciones={OPCIONES_PETICION.map(({ id, nombre }) => ({ value: id, label: nombre }))}
              ancho={300}
              onChange={elegirPeticion}
            />
          </FilaDeAjuste>
          <BuscarBascula bascula={bascula} />
          <FilaDeAjuste titulo="Unidad" sub="Solo importa si la báscula no la dice">
            <Selector
              etiqueta="Unidad"
              value={bascula.unidad}
              opciones={OPCIONES_UNIDAD.map(({ id, nombre }) => ({ value: id, label: nombre }))}
              ancho={220}
              onChange={(unidad) => ajustar({ unidad: unidad as Ajustes['unidad'] })}
            />
          </FilaDeAjuste>
          <ProbarBascula />
        </>
      )}
    </GrupoDeAjustes>
  );
}

/**
 * Data bits and parity are two settings but are picked as one option. The selected id is built by
 * joining them with a hyphen, so 7 data bits with parity P looks for the option "7-P"; the ids in
 * TRAMAS_DE_BASCULA must follow that same pattern or no option would show as chosen.
 */
function PorSerie({ bascula, puertos }: { bascula: Ajustes; puertos: readonly PuertoClasificado[] }) {
  return (
    <>
      <FilaDeAjuste titulo="Puerto">
        <SelectorDePuerto valor={bascula.com} puertos={puertos} alElegir={(com) => ajustar({ com })} />
      </FilaDeAjuste>
      <FilaDeAjuste titulo="Velocidad" sub="Tiene que ser la misma que tiene puesta la báscula">
        <SelectorDeBaudios valor={bascula.baudios} alElegir={(baudios) => ajustar({ baudios })} />
      </FilaDeAjuste>
      <FilaDeAjuste
        titulo="Bits y paridad"
        sub="Lo dice el manual; «Buscar la báscula sola» lo encuentra"
        apilado
      >
        <OpcionesAparato
          nombre="Bits y paridad"
          opciones={TRAMAS_DE_BASCULA}
          valor={`${bascula.bitsDatos}-${bascula.paridad}`}
          alElegir={(id) => {
            // Goes back from the joined id to its two fields through the table instead of
            // splitting the text, which keeps `bitsDatos` and `paridad` in their own types. Both
            // are saved in one call, so the pair is not left half changed.
            const trama = TRAMAS_DE_BASCULA.find((una) => una.id === id);
            if (trama) ajustar({ bitsDatos: trama.bitsDatos, paridad: trama.paridad });
          }}
          tres
        />
      </FilaDeAjuste>
    </>
  );
}

const PorRed = ({ bascula: { host, puerto } }: { bascula: Ajustes }) => (
  <>
    <FilaDeAjuste titulo="Dirección en tu red">
      <CampoTextoAjuste
        aria-label="Dirección en tu red"
        ancho={200}
        placeholder="192.168.1.60"
        spellCheck={false}
        valor={host}
        alGuardar={(texto) => ajustar({ host: texto.trim() })}
      />
    </FilaDeAjuste>
    <FilaDeAjuste titulo="Puerto" sub="El que diga el manual de la báscula">
      <CampoTextoAjuste
        aria-label="Puerto"
        ancho={84}
        inputMode="numeric"
        valor={String(puerto)}
        alGuardar={(texto) => ajustar({ puerto: Number(texto) })}
      />
    </FilaDeAjuste>
  </>
);
