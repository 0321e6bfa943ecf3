import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Pestanas } from '../../../piezas/controles/Pestanas.tsx';
import { Dialogo } from '../dialogos.tsx';
import type { AbrirModal, PestanaDeInventario } from '../useInventario.ts';
import { AccionesDeInventario } from './AccionesDeInventario.tsx';

export interface PropiedadesDeListaInventario {
  abrirFicha: (productoId: string) => void;
  abrirModal: AbrirModal;
  /** Nada tapa la lista: lo que se escanee o se teclee es para ella. */
  lector: boolean;
  pestana: PestanaDeInventario;
  setPestana: (pestana: PestanaDeInventario) => void;
}

export function ListaInventario({ abrirModal, pestana, setPestana }: PropiedadesDeListaInventario) {
  const puede = useStore((t) => t.puede);
  const pestanas = [
    { id: 'productos', label: 'Productos' },
    ...(puede('promociones') ? [{ id: 'promociones', label: 'Promociones' } as const] : []),
  ] as const;
  return (
    <>
      <AccionesDeInventario abrirModal={abrirModal} />
      <Pestanas tabs={pestanas} activa={pestana} onElegir={setPestana} />
      {pestana === 'promociones' && <Dialogo de="Promociones" />}
    </>
  );
}
