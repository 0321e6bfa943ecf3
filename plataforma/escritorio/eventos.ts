/** El evento que el anfitrión puede cancelar con `preventDefault`. */
export interface Cancelable {
  defaultPrevented: boolean;
  preventDefault(): void;
}

export function cancelable<T extends object>(campos: T = {} as T): T & Cancelable {
  return {
    ...campos,
    defaultPrevented: false,
    preventDefault() {
      this.defaultPrevented = true;
    },
  };
}

/** Para lo que se pide sin esperar: si el navegador ya se fue, no hay a quién avisarle. */
export const ignorar = () => {};
