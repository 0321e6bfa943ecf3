import { memo } from 'react';
import type { IdPermiso } from '../../../../reglas/configuracion/permisos.datos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../piezas/controles/Boton.tsx';
import {
  IconArrowDown,
  IconChevronDerecha,
  IconDrop,
  IconEdit,
  type Icono,
  IconPlus,
  IconScale,
} from '../../../piezas/iconos/iconos.ts';
import { useTeclaDeAtajo } from '../../../temas/atajos/useTeclaDeAtajo.ts';
import { type AccionDeInventario, HERRAMIENTAS_INVENTARIO } from '../acciones.datos.ts';
import type { AbrirModal } from '../useInventario.ts';

interface BotonDeAccion {
  accion: AccionDeInventario;
  texto: string;
  Icono: Icono;
  pide: IdPermiso;
  atajo?: string;
}

const BOTONES: readonly BotonDeAccion[] = [
  {
    accion: 'nuevo',
    texto: 'Producto nuevo',
    Icono: IconPlus,
    pide: 'altaProductos',
    atajo: 'producto-nuevo',
  },
  {
    accion: 'reabastecer',
    texto: 'Reabastecer',
    Icono: IconArrowDown,
    pide: 'reabastecer',
    atajo: 'reabastecer',
  },
  { accion: 'merma', texto: 'Registrar merma', Icono: IconDrop, pide: 'mermas', atajo: 'merma' },
  { accion: 'conteo', texto: 'Pesar o contar', Icono: IconScale, pide: 'mermas', atajo: 'conteo' },
  { accion: 'editar', texto: 'Editar productos', Icono: IconEdit, pide: 'editarProductos' },
];

/** Lo que se le hace a la mercancía: solo lo que la persona puede hacer. */
export const AccionesDeInventario = memo(({ abrirModal }: { abrirModal: AbrirModal }) => {
  const puede = useStore((t) => t.puede);
  return (
    <div className="inv-acciones">
      {BOTONES.filter(({ pide }) => puede(pide)).map((boton) => (
        <Accion key={boton.accion} {...boton} abrirModal={abrirModal} />
      ))}
      {HERRAMIENTAS_INVENTARIO.some(({ pide }) => puede(pide)) && (
        <Boton
          tipo="discreto"
          className="inv-herramientas"
          data-guia="inv-herramientas"
          onClick={() => abrirModal('herramientas')}
        >
          Ver herramientas
          <IconChevronDerecha size={18} />
        </Boton>
      )}
    </div>
  );
});

function Accion({
  accion,
  texto,
  Icono,
  atajo = '',
  abrirModal,
}: BotonDeAccion & { abrirModal: AbrirModal }) {
  const tecla = useTeclaDeAtajo(atajo);
  return (
    <Boton
      tipo={accion === 'nuevo' ? 'principal' : 'sereno'}
      icono={Icono}
      tecla={tecla}
      data-guia={`inv-${accion}`}
      onClick={() => abrirModal(accion)}
    >
      {texto}
    </Boton>
  );
}
