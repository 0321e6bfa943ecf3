import type { MetodoAbono } from '../../../base/tipos/clientes.ts';
import { NOMBRES_METODO_ABONO } from '../../../reglas/clientes/libreta.datos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Opciones } from '../../componentes/controles/Opciones.tsx';

interface Propiedades {
  elegido: MetodoAbono;
  alElegir: (metodo: MetodoAbono) => void;
  /** Con el que se apuntó: se ofrece aunque la tienda ya no lo acepte. */
  apuntado?: MetodoAbono;
}

/** Cómo pagó el cliente; si solo hay una forma, no se pregunta. */
export function MetodosDeAbono({ elegido, alElegir, apuntado = 'efectivo' }: Propiedades) {
  const { aceptaTarjeta, aceptaTransferencia } = useStore((t) => t.config.pos);
  const metodos = new Set<MetodoAbono>([apuntado, 'efectivo']);
  if (aceptaTarjeta) metodos.add('tarjeta');
  if (aceptaTransferencia) metodos.add('transferencia');
  // La apagaron en otra computadora con esta ventana abierta: lo que se va a apuntar se sigue viendo.
  metodos.add(elegido);
  if (metodos.size < 2) return null;
  return (
    <Opciones
      className="fiado-metodos"
      nombre="Cómo pagó"
      opciones={[...metodos].map((id) => ({ id, label: NOMBRES_METODO_ABONO[id] }))}
      elegida={elegido}
      alElegir={alElegir}
    />
  );
}
