/*
 * Wraps a plain input in the shared field, adding its label, hint and error, and gives the parent
 * the typed text instead of the change event.
 */
import type { ComponentProps, ReactNode, Ref } from 'react';
import { Campo } from '../../componentes/controles/Campo.tsx';

/**
 * These three are left out because the remaining props are spread last on the input and would
 * override the ones set here. A className still passes, and replaces the base classes.
 */
interface PropiedadesDeCampoDeInicio extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'type'> {
  etiqueta: ReactNode;
  ayuda?: ReactNode;
  error?: ReactNode;
  valor: string;
  alCambiar: (texto: string) => void;
  tipo?: string;
  refCampo?: Ref<HTMLInputElement>;
}

/** Un campo de texto del primer arranque, más alto que los de la tienda. */
export const CampoDeInicio = ({
  etiqueta,
  ayuda,
  error,
  valor,
  alCambiar,
  tipo = 'text',
  refCampo,
  ...resto
}: PropiedadesDeCampoDeInicio) => (
  <Campo label={etiqueta} hint={ayuda} error={error}>
    <input
      ref={refCampo}
      className="input inicio-campo"
      type={tipo}
      value={valor}
      onChange={({ target }) => alCambiar(target.value)}
      {...resto}
    />
  </Campo>
);
