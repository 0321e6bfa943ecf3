import { useRef } from 'react';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Campo, Entrada } from '../../componentes/controles/Campo.tsx';
import { seguirAdelante } from '../../componentes/dinero/useCamposDeDinero.ts';
import { IconScan } from '../../componentes/iconos/iconos.ts';
import { MENSAJE_TECLADO_CAMBIADO } from '../../componentes/lector/lector.ts';
import { useLectorDeCodigos } from '../../componentes/lector/useLectorDeCodigos.ts';
import { useRechazarLectura } from './useRechazarLectura.ts';

export interface PropiedadesDeCampoDeCodigo {
  valor: string;
  onChange: (codigo: string) => void;
  /** Lo que pasó por el lector, donde no es lo mismo que escribirlo. */
  alLeer?: (codigo: string) => void;
  placeholder?: string;
  /** Ya estaba, o se vende suelto: si no tiene código es que no lleva, y Enter no se detiene en él. */
  puedeFaltar?: boolean;
}

const LARGO = 32;
const limpio = (codigo: string) => codigo.replace(/\s/g, '').slice(0, LARGO);

/** El código de un producto. Lo que pase por el lector cae aquí, esté donde esté el cursor en su ventana. */
export function CampoDeCodigo({
  valor,
  onChange,
  alLeer = onChange,
  placeholder = 'Opcional',
  puedeFaltar,
}: PropiedadesDeCampoDeCodigo) {
  const toast = useStore((t) => t.toast);
  const rechazar = useRechazarLectura();
  const campo = useRef<HTMLInputElement>(null);
  useLectorDeCodigos(
    (codigo) => {
      alLeer(limpio(codigo));
      toast('Código capturado');
      // La cantidad que se teclea después se pegaría al código.
      if (document.activeElement === campo.current) seguirAdelante(campo.current);
    },
    { onLayout: () => rechazar(MENSAJE_TECLADO_CAMBIADO) },
  );
  return (
    <Campo label="Código de barras" hint="Pásalo por el lector: se llena solo.">
      <Entrada
        ref={campo}
        icono={IconScan}
        placeholder={placeholder}
        autoComplete="off"
        spellCheck={false}
        data-se-escanea=""
        data-sin-parada={puedeFaltar ? '' : undefined}
        value={valor}
        onChange={({ target }) => onChange(limpio(target.value))}
      />
    </Campo>
  );
}
