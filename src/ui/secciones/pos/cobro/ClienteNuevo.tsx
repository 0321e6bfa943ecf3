/*
 * Form for a customer who is buying on credit for the first time. The values live in
 * cliente.ficha, not here: each input shows its field and sends every edit back through
 * cambiarFicha, so closing the form loses nothing that this component was holding.
 */
import type { ComponentProps } from 'react';
import { pistaDeCorreo, problemaDeTelefono } from '../../../../base/contacto.ts';
import { nombreCliente } from '../../../../reglas/clientes/ficha.ts';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { CampoTelefono } from '../../../componentes/controles/CampoTelefono.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';
import type { ClienteDelFiado, FichaNueva } from './useClienteDelFiado.ts';

/** Los datos de quien se lleva fiado por primera vez. */
export function ClienteNuevo({ cliente }: { cliente: ClienteDelFiado }) {
  // When repetido is set, the error appears under the reference rather than the name, since the
  // reference is what tells two customers with the same name apart.
  const { ficha, repetido, cambiarFicha } = cliente;
  // Ties one input to one field of the record. Because clave is a key of FichaNueva, a misspelled
  // field name fails to compile.
  const campo = (clave: keyof FichaNueva): ComponentProps<'input'> => ({
    value: ficha[clave],
    // Sends just the edited field, for example { nombre: 'Ana' }, so cambiarFicha has to keep the
    // others as they were.
    onChange: (e) => cambiarFicha({ [clave]: e.target.value }),
  });
  return (
    <div className="fiar-nuevo">
      <Campo label="Nombre o apodo">
        {/* biome-ignore lint/a11y/noAutofocus: se acaba de pedir un cliente nuevo */}
        <input className="input" autoFocus placeholder="Doña Lupe" {...campo('nombre')} />
      </Campo>
      <Campo
        label="Referencia"
        hint="Opcional · para distinguirlo de otro igual"
        error={repetido && `Ya tienes a ${nombreCliente(repetido)}: escribe algo que los distinga`}
      >
        <input className="input" maxLength={40} placeholder="El del taller" {...campo('referencia')} />
      </Campo>
      <Campo label="Límite de fiado">
        <CampoDinero {...campo('limite')} />
      </Campo>
      <Campo
        label="Teléfono (WhatsApp)"
        hint={problemaDeTelefono(ficha.telefono) ?? 'Opcional · recordatorios de cobro'}
      >
        <CampoTelefono {...campo('telefono')} />
      </Campo>
      <Campo
        label="Correo (opcional)"
        hint={pistaDeCorreo(ficha.correo) ?? 'Para recuperar su acceso si crea una cuenta'}
      >
        <input
          className="input"
          type="email"
          inputMode="email"
          autoComplete="off"
          autoCapitalize="none"
          spellCheck={false}
          placeholder="lupe@ejemplo.com"
          {...campo('correo')}
        />
      </Campo>
    </div>
  );
}
