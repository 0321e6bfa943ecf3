import type { ConfigTienda } from '../../base/tipos/config.ts';
import type { Atajo } from '../../reglas/configuracion/atajos.datos.ts';
import {
  accionDeTecla,
  cambiaLoEscrito,
  comboDeTecla,
  comboQueSeEscribe,
} from '../../reglas/configuracion/atajos.ts';
import { cambiarRendimiento, rendimientoAhora } from '../apariencia/rendimientoVivo.ts';
import { pedirNavegacion, vieneVentana } from '../navegacion/navegacion.ts';
import { dispararAtajo } from './atajosDePanel.ts';

/** De quien teclea sin detenerse. */
const DE_MEMORIA_MS = 400;

export interface OpcionesDeAtajos {
  config: ConfigTienda;
  guardarConfig: (seccion: 'ui', cambios: Partial<ConfigTienda['ui']>) => boolean | null;
  toast: (texto: string) => void;
  ir: (modulo: string) => void;
  /** Algo encima de la página se queda con el teclado. */
  tapada: boolean;
  /** Con el asistente abierto solo sirven los suyos. */
  conAsistente: boolean;
  escribiendo: boolean;
  /** Cuándo se abrió la última ventana. */
  ultimaCapa: number;
}

/** La última tecla de quien pidió una ventana y siguió tecleando. */
let paraLaVentana = Number.NEGATIVE_INFINITY;

/** Las teclas que llevan a otra sección o abren algo. */
export function atenderAtajo(evento: KeyboardEvent, opciones: OpcionesDeAtajos): void {
  const { config, tapada, conAsistente, escribiendo, ultimaCapa } = opciones;
  const combo = comboDeTecla(evento);
  const accion = accionDeTecla(config.atajos, combo);
  if (!accion || tapada || (conAsistente && !accion.enPanel)) return;
  const sola = comboQueSeEscribe(combo);
  if ((sola || cambiaLoEscrito(combo)) && escribiendo) return;
  evento.preventDefault();
  // Una tecla sostenida prendería y apagaría lo mismo muchas veces.
  if (evento.repeat) return;
  // Si la ventana no se abrió, el 8 de los $800 que eran para ella no cambia de sección.
  const seAbrio = ultimaCapa > paraLaVentana;
  const deMemoria = sola && !seAbrio && evento.timeStamp - paraLaVentana < DE_MEMORIA_MS;
  if (!deMemoria) correr(accion, opciones);
  if (deMemoria || vieneVentana()) paraLaVentana = evento.timeStamp;
}

function correr(accion: Atajo, { config, guardarConfig, toast, ir }: OpcionesDeAtajos): void {
  const avisar = (encendido: boolean) => toast(`${accion.nombre}: ${encendido ? 'encendido' : 'apagado'}`);
  switch (accion.tipo) {
    case 'modulo':
      ir(accion.modulo);
      break;
    case 'destino':
      pedirNavegacion(accion.destino);
      break;
    case 'panel':
      dispararAtajo(accion.id);
      break;
    case 'ajuste': {
      const { seccion, campo } = accion;
      const encendido = !config[seccion][campo];
      if (guardarConfig(seccion, { ...config[seccion], [campo]: encendido })) avisar(encendido);
      break;
    }
    case 'rendimiento': {
      const encendido = !rendimientoAhora()[accion.campo];
      cambiarRendimiento({ [accion.campo]: encendido });
      avisar(encendido);
      break;
    }
  }
}
