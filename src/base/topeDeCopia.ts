/** Lo más que pesa una copia de la tienda: la página la arma y el escritorio la guarda. */
export const TOPE_DE_COPIA = 150 * 1024 * 1024;
