/*
 * Asks for a credit customer's name, phone and limit, in that order. The fields write raw text
 * into the data, and the steps decide whether they are complete from the derived values. The
 * default limit is shown without being stored, so it keeps following the configuration until the
 * user types another.
 */
import { problemaDeTelefono } from '../../base/contacto.ts';
import { escribirPesos, formatearPesos } from '../../base/formatos.ts';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoPesos, CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { CampoDeTelefono } from './CampoDeTelefono.tsx';
import type { AltaClienteDerivada, DatosDeAltaCliente } from './cliente.ts';

type Paso = PropiedadesDePaso<DatosDeAltaCliente, AltaClienteDerivada>;

/**
 * The warning appears as soon as the typed name matches someone already in the book, and mentions
 * the debt only when it is above zero.
 */
const ComoSeLlama = ({ datos, set, d: { gemelo } }: Paso) => (
  <>
    <CampoTexto
      foco
      clave="nombre"
      etiqueta="Nombre"
      pista="Por ejemplo: Doña Lupe (la de las tortas), o el vecino del 14."
      placeholder="Nombre"
      datos={datos}
      set={set}
    />
    {gemelo && (
      <AvisoDePaso alto>
        Ya tienes a <strong>{gemelo.nombre}</strong> en la libreta
        {gemelo.deuda > 0 && `, debiendo ${formatearPesos(gemelo.deuda)}`}. Si es la misma persona, no la des
        de alta otra vez: se le partiría la cuenta en dos.
      </AvisoDePaso>
    )}
  </>
);

/**
 * While `limite` is null the field receives a copy of the data with the default written in, and
 * the real data stays null. The check is against null and not against empty text, so clearing the
 * box leaves it empty instead of refilling it.
 */
const HastaCuanto = ({ datos, set, d: { limite, limiteDefault } }: Paso) => (
  <>
    <CampoPesos
      foco
      clave="limite"
      etiqueta="Límite de fiado"
      pista={`El de arranque de tu configuración son ${formatearPesos(limiteDefault)}.`}
      datos={{ ...datos, limite: datos.limite ?? escribirPesos(limiteDefault) }}
      set={set}
    />
    {limite > 0 && (
      <BloqueDatos>
        <RenglonDato etiqueta="Podrá deber hasta" valor={formatearPesos(limite)} tono="ok" />
      </BloqueDatos>
    )}
  </>
);

export const PASOS_CLIENTE: readonly PasoFlujo<DatosDeAltaCliente, AltaClienteDerivada>[] = [
  {
    id: 'nombre',
    titulo: '¿Cómo se llama?',
    ayuda: 'Como lo vas a buscar tú, no como sale en su identificación.',
    // Applies even if the request already brought a name, so that it can be checked against the
    // book; the phone and limit steps do the same.
    aplica: () => true,
    // Needs at least two characters and nobody with the same name; continuing with a match would
    // split one person's account.
    completo: (_, { nombre, gemelo }) => nombre.length >= 2 && !gemelo,
    Campo: ComoSeLlama,
  },
  {
    id: 'contacto',
    titulo: '¿Tienes su teléfono?',
    ayuda: 'Es opcional, pero es lo único que sirve cuando una cuenta se atrasa.',
    aplica: () => true,
    // Completion depends on the phone check finding no problem, not on a number having been
    // written.
    completo: (_, { telefono }) => !problemaDeTelefono(telefono),
    Campo: CampoDeTelefono,
  },
  {
    id: 'limite',
    titulo: '¿Cuánto le puedes fiar?',
    ayuda: 'Al pasarlo, la caja te avisa y tú decides si le fías.',
    aplica: () => true,
    // Zero is not a valid answer. An untouched field passes with the configured default as long as
    // that is above zero.
    completo: (_, { limite }) => limite > 0,
    Campo: HastaCuanto,
  },
];
