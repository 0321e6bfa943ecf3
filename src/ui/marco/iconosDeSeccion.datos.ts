import type { IdSeccion } from '../../reglas/configuracion/secciones.ts';
import {
  IconBook,
  IconBox,
  IconCart,
  IconCash,
  IconChart,
  IconGear,
  IconManual,
  type Icono,
  IconResumen,
  IconSucursales,
  IconTruck,
  IconUsers,
} from '../componentes/iconos/iconos.ts';

/** El dibujo de cada sección en el riel, en el menú y en el buscador. */
export const ICONOS_DE_SECCION: Readonly<Record<IdSeccion, Icono>> = {
  resumen: IconResumen,
  pos: IconCart,
  fiado: IconBook,
  inventario: IconBox,
  abastecimiento: IconTruck,
  'flujo-caja': IconCash,
  reportes: IconChart,
  empleados: IconUsers,
  manual: IconManual,
  sucursales: IconSucursales,
  configuracion: IconGear,
  cuenta: IconUsers,
};
