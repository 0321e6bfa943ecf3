import { useStore } from '../../state/publicar/useStore.tsx';
import { useLecturasPerdidas } from '../componentes/lector/useLectorDeCodigos.ts';

/** Quien escanea no está mirando la pantalla: al voltear ve por qué sonó. */
export function useAvisoDeLecturas(): void {
  const toast = useStore((t) => t.toast);
  useLecturasPerdidas((ventana) =>
    toast(
      ventana === null
        ? 'Ese código no entró: aquí no se usan. Los productos se cobran en Punto de venta.'
        : `Ese código no entró: termina primero con «${ventana}».`,
      'bad',
    ),
  );
}
