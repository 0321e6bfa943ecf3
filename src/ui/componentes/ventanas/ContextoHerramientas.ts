import { createContext } from 'react';

/** Ventanas que se abren una tras otra desde un menú y cambian de tamaño en su lugar. */
export interface CadenaDeHerramientas {
  /** Ancho, en píxeles, de la ventana que estaba antes. */
  desde?: number | null;
  /** Se llama justo antes de cerrar, con `true` si se vuelve al menú. */
  marcar: (volverAlMenu: boolean) => void;
}

export const ContextoHerramientas = createContext<CadenaDeHerramientas | null>(null);
