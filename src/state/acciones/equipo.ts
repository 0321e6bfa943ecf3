import type { Nucleo } from '../nucleo/nucleo.ts';

/** Quién y con qué computadora entra a la tienda. Los accesos los cambia el servicio, no la página. */
export const crearEquipo = ({ leer, fuente, estaComputadora }: Nucleo) => ({
  valores: {
    accesos: () => leer('accesos'),
    eventosAcceso: () => leer('eventosAcceso'),
    sesiones: () => leer('sesiones'),
    tiendaId: () => fuente.tiendaId,
  },
  acciones: { listarComputadoras: () => estaComputadora.computadoras(fuente.tiendaId) },
});
