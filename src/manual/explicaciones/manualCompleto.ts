import { apartarDocumentoTaller, restaurarDocumentoTaller } from '../../state/taller.ts';
import { TEMA_CAJA } from './caja.ts';
import { TEMA_CONFIGURACION } from './configuracion.ts';
import type { TemaDelManual } from './crearExplicacion.ts';
import { TEMA_CUENTA } from './cuenta.ts';
import { TEMA_EMPLEADOS } from './empleados.ts';
import { TEMA_FIADO } from './fiado.ts';
import { TEMA_GASTOS } from './gastos.ts';
import { TEMA_INICIO } from './inicio.ts';
import { TEMA_MERCANCIA } from './mercancia.ts';
import { TEMA_PDF } from './pdf.ts';
import { TEMA_PRODUCTOS } from './productos.ts';
import { TEMA_PROMOCIONES } from './promociones.ts';
import { TEMA_PROVEEDORES } from './proveedores.ts';
import { TEMA_REPORTES } from './reportes.ts';
import { TEMA_VENTAS } from './ventas.ts';

/** Sus explicaciones arman un documento en el taller: el de la persona se guarda mientras tanto. */
const conHojaAparte = (tema: TemaDelManual): TemaDelManual => ({
  ...tema,
  tutoriales: tema.tutoriales.map((explicacion) => ({
    ...explicacion,
    alEmpezar: apartarDocumentoTaller,
    alTerminar: restaurarDocumentoTaller,
  })),
});

/** Todo lo que explica el Manual, en el orden en que se ve. */
export const MANUAL_COMPLETO: readonly TemaDelManual[] = [
  TEMA_INICIO,
  TEMA_VENTAS,
  TEMA_PRODUCTOS,
  TEMA_MERCANCIA,
  TEMA_PROMOCIONES,
  TEMA_FIADO,
  TEMA_PROVEEDORES,
  TEMA_CAJA,
  TEMA_GASTOS,
  TEMA_REPORTES,
  conHojaAparte(TEMA_PDF),
  TEMA_EMPLEADOS,
  TEMA_CONFIGURACION,
  TEMA_CUENTA,
];
