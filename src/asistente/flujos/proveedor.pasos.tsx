/*
 * Asks for a new supplier in three steps: name, phone and credit terms. The fields write raw text
 * into datos through set, while d holds what derivar worked out from it, and the warnings, the day
 * count and the completo tests read from d. A step therefore judges the cleaned value that will be
 * saved, not the keystrokes.
 */
import { problemaDeTelefono } from '../../base/contacto.ts';
import { contarCon } from '../../base/texto.ts';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoDecimal, CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { CampoDeTelefono } from './CampoDeTelefono.tsx';
import type { AltaProveedorDerivada, DatosDeAltaProveedor } from './proveedor.ts';

type Paso = PropiedadesDePaso<DatosDeAltaProveedor, AltaProveedorDerivada>;

const QuienEs = ({ datos, set, d: { gemelo } }: Paso) => (
  <>
    <CampoTexto
      foco
      clave="nombre"
      etiqueta="Nombre del proveedor"
      pista="Por ejemplo: Distribuidora del Centro, o Don Chuy el de los huevos."
      placeholder="Nombre"
      datos={datos}
      set={set}
    />
    {gemelo && (
      <AvisoDePaso alto>
        Ya tienes a <strong>{gemelo.nombre}</strong> en proveedores. Si es el mismo, no lo agregues otra vez:
        se le partiría la cuenta de lo que le debes.
      </AvisoDePaso>
    )}
  </>
);

/**
 * The days field appears once credit is picked, and the reminder row shows the rounded count from
 * d, so typing 14.6 shows 15 days.
 */
const SiDaCredito = ({ datos, set, d: { dias } }: Paso) => (
  <>
    <ElegirUna
      columnas={2}
      valor={datos.credito}
      onElegir={(credito) => set({ credito })}
      opciones={[
        { id: 'contado', titulo: 'De contado', detalle: 'Se le paga al recibir' },
        { id: 'credito', titulo: 'Me da días', detalle: 'Se le paga después' },
      ]}
    />
    {datos.credito === 'credito' && (
      <CampoDecimal
        foco
        clave="diasCredito"
        etiqueta="Cuántos días"
        pista="Los que te da para pagarle desde que entrega."
        placeholder="15"
        datos={datos}
        set={set}
      />
    )}
    {dias > 0 && (
      <BloqueDatos>
        <RenglonDato etiqueta="Te avisaré al pasar" valor={contarCon(dias, 'día')} tono="ok" />
      </BloqueDatos>
    )}
  </>
);

export const PASOS_PROVEEDOR: readonly PasoFlujo<DatosDeAltaProveedor, AltaProveedorDerivada>[] = [
  {
    id: 'nombre',
    titulo: '¿Quién es?',
    ayuda: 'El nombre con el que lo conoces: la empresa o la persona que trae el pedido.',
    aplica: () => true,
    // Works on the derived name: one letter is too short, and a supplier with the same name holds
    // the step open until the name changes.
    completo: (_, { nombre, gemelo }) => nombre.length >= 2 && !gemelo,
    Campo: QuienEs,
  },
  {
    id: 'contacto',
    titulo: '¿Tienes su teléfono?',
    ayuda: 'Es lo que se busca cuando falta algo y hay que pedirlo hoy.',
    aplica: () => true,
    completo: (_, { telefono }) => !problemaDeTelefono(telefono),
    Campo: CampoDeTelefono,
  },
  {
    id: 'credito',
    titulo: '¿Te da crédito?',
    ayuda: 'De aquí sale cuándo el sistema te avisa de que un pedido está por vencer.',
    aplica: () => true,
    // condiciones stays empty until cash is chosen or the days round to 1 or more, so picking
    // credit with 0 days leaves this step pending.
    completo: (_, { condiciones }) => condiciones !== '',
    Campo: SiDaCredito,
  },
];
