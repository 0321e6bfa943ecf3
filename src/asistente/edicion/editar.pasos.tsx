/*
 * Defines the three questions of the edit dialog: which datum, whose it is and how it ends up.
 * Each step pairs its screen with two conditions, one for whether it has to be asked and one for
 * whether it is answered. The screens write raw answers to the shared data, and the conditions
 * look at what the engine derived from them, so a value given in advance can skip its step.
 */
import { mayusculaInicial, normalizarTexto } from '../../base/texto.ts';
import { ElegirDeLista, ElegirProducto } from '../../ui/compartido/guiado/campos/Buscadores.tsx';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { TipoDeCampo } from './campos.datos.ts';
import { OPCIONES_DATO } from './descriptor.ts';
import type { DatosEdicion, EdicionDerivada } from './motor.ts';
import { textoDelValor } from './valores.ts';

type Paso = PropiedadesDePaso<DatosEdicion, EdicionDerivada>;

const QueDato = ({ datos, set }: Paso) => (
  <ElegirDeLista
    clave="clave"
    lista={OPCIONES_DATO}
    etiqueta="Busca el dato"
    vacio="No hay ningún dato que se llame así."
    datos={datos}
    // Lo que se llevaba era de otro dato.
    set={(cambios) => set({ ...cambios, id: null, valor: '' })}
  />
);

/**
 * Chooses among a notice, the product search and a plain list. The order of the checks matters:
 * general settings have no record to pick, so they leave before any list is considered.
 */
function DeCual({ datos, set, d, ctx, opciones }: Paso) {
  const { campo, necesitaCual, lista, registro } = d;
  if (!campo) return null;
  if (!necesitaCual)
    return <AvisoDePaso>Es un ajuste de {registro?.nombre || 'toda la tienda'}.</AvisoDePaso>;
  if (campo.clave.startsWith('producto.'))
    return <ElegirProducto clave="id" ctx={ctx} candidatos={opciones} datos={datos} set={set} />;
  // An empty staff list gets an explanation in place of a search box that could find nothing.
  if (campo.clave.startsWith('empleado.') && lista.length === 0) {
    return (
      <AvisoDePaso alto>
        Todavía no has creado accesos para tu equipo. Eso se hace con «Crear acceso de empleado».
      </AvisoDePaso>
    );
  }
  return (
    <ElegirDeLista
      clave="id"
      lista={lista}
      candidatos={opciones}
      detalle={campo.entidad.senas}
      datos={datos}
      set={set}
    />
  );
}

const TECLADO: Partial<Record<TipoDeCampo, 'decimal' | 'numeric' | 'email'>> = {
  dinero: 'decimal',
  numero: 'decimal',
  porcentaje: 'decimal',
  telefono: 'numeric',
  correo: 'email',
};

const SI_O_NO = [
  { id: 'si', titulo: 'Sí', detalle: 'Encendido' },
  { id: 'no', titulo: 'No', detalle: 'Apagado' },
];

/** De dónde se elige el valor nuevo; nada si se escribe. */
function respuestasDe({ campo, registro }: EdicionDerivada, ctx: Paso['ctx']) {
  // An empty result is meaningful: CampoValorNuevo takes it as «show a text box». Yes/no fields
  // and options are settled first, so elegir is consulted just for the remaining types.
  if (!campo || !registro) return [];
  if (campo.tipo === 'si_no') return SI_O_NO;
  if (campo.tipo !== 'opcion') return campo.elegir?.(ctx, registro) ?? [];
  return (
    campo.opcionesUI ?? (campo.opciones ?? []).map((id) => ({ id, titulo: textoDelValor(campo, id, ctx) }))
  );
}

function CampoValorNuevo({ datos, set, d, ctx }: Paso) {
  const { campo, registro, valor, hayValor, error, antes } = d;
  if (!campo || !registro) return null;
  const respuestas = respuestasDe(d, ctx);
  const escrito = normalizarTexto(datos.valor);
  // A boolean is turned back into the ids of SI_O_NO; without this no button would be marked for
  // true or false.
  const elegido = typeof valor === 'boolean' ? (valor ? 'si' : 'no') : valor;
  // Matches either the interpreted value or the text as typed, both normalized, so a button is
  // also marked when the answer was written and not tapped.
  const esLaElegida = ({ id }: { id: string }) => id === elegido || normalizarTexto(id) === escrito;
  return (
    <>
      {respuestas.length > 0 ? (
        <ElegirUna
          columnas={2}
          opciones={respuestas}
          valor={hayValor ? respuestas.find(esLaElegida)?.id : undefined}
          onElegir={(id) => set({ valor: id })}
        />
      ) : (
        <CampoTexto
          foco
          clave="valor"
          etiqueta={mayusculaInicial(campo.nombre)}
          pista={`Ahora: ${antes}.`}
          modo={TECLADO[campo.tipo]}
          placeholder={campo.ejemplo ?? (TECLADO[campo.tipo] === 'decimal' ? '0' : '')}
          recibeCodigo={campo.clave === 'producto.codigo'}
          datos={datos}
          set={set}
        />
      )}
      {error && <AvisoDePaso alto>{error}</AvisoDePaso>}
    </>
  );
}

/**
 * The order is a dependency: the record is looked up for a given field, and the value is read for
 * a given field and record.
 */
export const PASOS_EDITAR: readonly PasoFlujo<DatosEdicion, EdicionDerivada>[] = [
  {
    id: 'dato',
    titulo: '¿Qué dato quieres cambiar?',
    ayuda: 'Elige el dato. Después eliges de quién y el valor nuevo.',
    aplica: (_, { campo }) => !campo,
    completo: (_, { campo }) => campo !== null,
    Campo: QueDato,
  },
  {
    id: 'cual',
    titulo: '¿De cuál?',
    ayuda: 'Toca el que quieres cambiar. Si dijiste su nombre y hay varios, aquí están.',
    // Also applies while the field is unknown, so an unrecognised key asks all three questions.
    aplica: (_, { campo, registro }) => !campo || !registro,
    completo: (_, { campo, registro }) => campo !== null && registro !== null,
    Campo: DeCual,
  },
  {
    id: 'valor',
    titulo: '¿Cómo queda?',
    ayuda: 'Escribe o elige el valor nuevo.',
    // An error brings the question back even though a value was given, so that it can be corrected
    // there.
    aplica: (_, { campo, hayValor, error }) => !campo || !hayValor || error !== null,
    // A value equal to the current one does not make the step apply, yet it does not count as
    // complete either: there would be nothing to change.
    completo: (_, { campo, hayValor, error, igual }) => campo !== null && hayValor && !error && !igual,
    Campo: CampoValorNuevo,
  },
];
