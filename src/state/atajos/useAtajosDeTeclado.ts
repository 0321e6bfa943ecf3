import { useEffect, useRef } from 'react';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import type { Atajo } from '../../reglas/configuracion/atajos.datos.ts';
import {
  accionDeTecla,
  cambiaLoEscrito,
  comboDeTecla,
  comboQueSeEscribe,
} from '../../reglas/configuracion/atajos.ts';
import { cambiarRendimiento, rendimientoAhora } from '../apariencia/rendimientoVivo.ts';
import { pedirNavegacion } from '../navegacion/navegacion.ts';
import { dispararAtajo } from './atajosDePanel.ts';

/** Después de lo que ya la retuvo el lector: ni el primer dígito de uno muy lento cambia de sección. */
const ESPERA_TECLA_SOLA_MS = 15;

export interface OpcionesDeAtajos {
  config: ConfigTienda;
  guardarConfig: (seccion: 'ui', cambios: Partial<ConfigTienda['ui']>) => boolean | null;
  toast: (texto: string) => void;
  ir: (modulo: string) => void;
  /** Si algo abierto encima de la página se queda con el teclado. */
  hayCapaAbierta: (...tambien: 'chat-panel'[]) => boolean;
  esCampoEditable: () => boolean;
}

/** Las teclas que llevan a otra sección o abren algo, en toda la ventana. */
export function useAtajosDeTeclado(opciones: OpcionesDeAtajos): void {
  const ultimas = useRef(opciones);
  useEffect(() => {
    ultimas.current = opciones;
  });
  useEffect(() => escucharAtajos(() => ultimas.current), []);
}

export function escucharAtajos(opciones: () => OpcionesDeAtajos): () => void {
  let pendiente: ReturnType<typeof setTimeout> | undefined;
  const cancelar = () => clearTimeout(pendiente);

  const atender = (evento: KeyboardEvent) => {
    const { config, hayCapaAbierta, esCampoEditable } = opciones();
    const combo = comboDeTecla(evento);
    const accion = accionDeTecla(config.atajos, combo);
    if (!accion) return;
    if (accion.enPanel ? hayCapaAbierta() : hayCapaAbierta('chat-panel')) return;
    const sola = comboQueSeEscribe(combo);
    if ((sola || cambiaLoEscrito(combo)) && esCampoEditable()) return;
    evento.preventDefault();
    // Una tecla sostenida prendería y apagaría lo mismo muchas veces.
    if (evento.repeat) return;
    if (sola) pendiente = setTimeout(() => correr(accion, opciones()), ESPERA_TECLA_SOLA_MS);
    else correr(accion, opciones());
  };

  // En captura se ven también las teclas que el lector se queda: cualquiera cancela la que esperaba.
  window.addEventListener('keydown', cancelar, true);
  window.addEventListener('keydown', atender);
  return () => {
    cancelar();
    window.removeEventListener('keydown', cancelar, true);
    window.removeEventListener('keydown', atender);
  };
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
