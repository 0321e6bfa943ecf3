type Reportero = (mensaje: string, pila: string) => void;

let reportero: Reportero = (mensaje, pila) => console.error('[datos]', mensaje, pila);

/** Quien manda los reportes ya usa la nube: por eso se anota aquí al arrancar, y ella no lo conoce. */
export function ponerReportero(nuevo: Reportero): void {
  reportero = nuevo;
}

/** Algo les pasó a los datos de la tienda, y soporte tiene que saberlo. */
export const reportarDeLosDatos: Reportero = (mensaje, pila) => reportero(mensaje, pila);
