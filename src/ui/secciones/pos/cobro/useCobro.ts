import { useLayoutEffect, useRef, useState } from 'react';
import { formatearTelefono } from '../../../../base/contacto.ts';
import { aCentavos, aPesos, problemaDeCifra } from '../../../../base/dinero.ts';
import { formatearCentavos } from '../../../../base/formatos.ts';
import { METODOS_DE_PAGO } from '../../../../base/metodosPago.ts';
import { centavosRedondeo } from '../../../../base/mostrador.ts';
import type { Centavos } from '../../../../base/tipos/comunes.ts';
import type { MetodoPago, Pago, Venta } from '../../../../base/tipos/ventas.ts';
import { armarCobro } from '../../../../reglas/ventas/armarCobro.ts';
import { pasoDePago } from '../../../../reglas/ventas/pago.ts';
import { aparatosAlCobrar, type FallaAlCobrar, mensajeDeAparato } from '../../../../state/aparatos/index.ts';
import { useStore, useTiendaAhora } from '../../../../state/publicar/useStore.tsx';
import { pitidoDeError } from '../../../componentes/lector/pitido.ts';
import { BOTONES_DE_COBRO, METODO_EFECTIVO } from './cobro.datos.ts';
import { useClienteDelFiado } from './useClienteDelFiado.ts';
import { usePagosRecibidos } from './usePagosRecibidos.ts';

interface Opciones {
  /** Lleva el cursor al monto; `marcado`, para que lo que se teclee tome el lugar de lo que dice. */
  enfocarMonto: (marcado: boolean) => void;
  /** La venta quedó hecha. */
  alTerminar: (venta: Venta) => void;
}

/** No hay dinero más chico que un centavo. */
const hastaCentavos = (texto: string): string => texto.replace(/(\.\d\d)\d+$/, '$1');

/** "287.80": como se escribe en el campo. */
const escribirCentavos = (centavos: Centavos): string => formatearCentavos(centavos).replace(/[$,]/g, '');

/** El cobro de un ticket, en uno o varios pagos. Con el primero que entra, el total se congela. */
export function useCobro({ enfocarMonto, alTerminar }: Opciones) {
  const { totales, pos, cobrar, ticketCobrado, setCobroEnCurso, toast } = useStore((t) => ({
    totales: t.totales,
    pos: t.config.pos,
    cobrar: t.cobrar,
    ticketCobrado: t.ticketCobrado,
    setCobroEnCurso: t.setCobroEnCurso,
    toast: t.toast,
  }));
  const puedeFiar = useStore((t) => t.puede('fiar'));
  const avisarAparatos = useAparatosDelCobro();
  // Apagarla en Configuración es para el que sigue: a este cliente ya se le dijo que sí, y quedaría como efectivo.
  const [{ aceptaTarjeta, aceptaTransferencia }] = useState(pos);
  const seOfrece: Record<MetodoPago, boolean> = {
    efectivo: true,
    tarjeta: aceptaTarjeta,
    transferencia: aceptaTransferencia,
    fiado: puedeFiar,
  };
  const metodos = METODOS_DE_PAGO.filter((id) => seOfrece[id]).map((id) => ({ id, ...BOTONES_DE_COBRO[id] }));

  const [elegido, setElegido] = useState<MetodoPago>(METODO_EFECTIVO);
  const metodo = metodos.some(({ id }) => id === elegido) ? elegido : METODO_EFECTIVO;
  const [tecleado, setTecleado] = useState('');
  const { pagos, setPagos, redondear, setRedondear } = usePagosRecibidos(pos.redondeoAuto);
  const terminando = useRef(false);
  const [vecesAlMonto, setVecesAlMonto] = useState(0);
  /** Lo que faltaba por pagar cuando se escribió el monto. */
  const faltabaC = useRef<Centavos>(0);
  /** La cifra no la tecleó nadie: lo que se teclee es otra. Si no, $17.00 exactos y luego "50" serían 17.0050. */
  const sinTeclear = useRef(false);
  const irAlMonto = () => {
    sinTeclear.current = true;
    setVecesAlMonto((veces) => veces + 1);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: solo cuando se pide
  useLayoutEffect(() => {
    // De "T50" tecleado de prisa, el 5 llega antes que esto: marcado, el 0 lo borraría.
    if (vecesAlMonto > 0) enfocarMonto(sinTeclear.current);
  }, [vecesAlMonto]);

  const enCurso = pagos.length > 0;
  useLayoutEffect(() => setCobroEnCurso(enCurso), [enCurso, setCobroEnCurso]);
  useLayoutEffect(() => () => setCobroEnCurso(false), [setCobroEnCurso]);

  const posibleC = centavosRedondeo(totales.subtotalC, pos.redondeoUmbral);
  const redondeado = redondear && posibleC > 0;
  const totalC: Centavos = totales.subtotalC + (redondeado ? posibleC : 0);
  const paso = pasoDePago({ totalC, pagos, tecleado, metodo });
  const aFiado = metodo === 'fiado';
  // Por tarjeta o transferencia no se da cambio: lo que se escriba de más no se cobra ni se enseña.
  const sinCambio = !aFiado && metodo !== METODO_EFECTIVO;
  const escrito = sinCambio && paso.nC > paso.restanteC ? escribirCentavos(paso.restanteC) : tecleado;
  const cliente = useClienteDelFiado(aPesos(paso.aDeberC));
  const problema = problemaDeCifra(tecleado);
  const enBlanco = !aFiado && paso.nC === 0 && !problema;
  const listo = aFiado ? !cliente.bloqueado && !problema : paso.cubre;

  function elegirMetodo(id: MetodoPago): void {
    setElegido(id);
    if (id !== 'fiado') irAlMonto();
    // Si el monto lo paga todo no hay qué fiar: se había escrito para cobrar.
    else if (paso.cubre) setTecleado('');
  }

  // Le quitaron el permiso de fiar a medio cobro: donde se buscaba al cliente ya no hay dónde escribir.
  // biome-ignore lint/correctness/useExhaustiveDependencies: solo cuando deja de ofrecerse
  useLayoutEffect(() => {
    if (metodo !== elegido) elegirMetodo(metodo);
  }, [metodo]);

  function ponerMonto(texto: string): void {
    setTecleado(texto);
    faltabaC.current = paso.restanteC;
    irAlMonto();
  }

  function ponerExacto(): void {
    ponerMonto(aFiado ? '' : escribirCentavos(paso.restanteC));
  }

  function abonarParte(): void {
    setPagos([...pagos, { metodo, monto: aPesos(paso.nC) }]);
    setElegido(METODO_EFECTIVO);
    ponerMonto('');
  }

  /** La última parte se escribió mal: como si nunca hubiera entrado. Lo que se tecleó después sigue ahí, y lo exacto, exacto. */
  function quitarParte(mala: Pago): void {
    const faltaC: Centavos = paso.restanteC + aCentavos(mala.monto);
    setPagos(pagos.slice(0, -1));
    setElegido(METODO_EFECTIVO);
    ponerMonto(paso.nC === paso.restanteC ? escribirCentavos(faltaC) : tecleado);
    faltabaC.current = faltaC;
  }

  function terminar(): void {
    if (!listo || terminando.current) return;
    terminando.current = true;
    const deudor = cliente.asegurarCliente();
    const clienteId = deudor?.id ?? null;
    const { pagaEl } = cliente;
    const venta =
      aFiado && !deudor
        ? null
        : cobrar(armarCobro({ pagos, metodo, paso, redondear: redondeado, clienteId, pagaEl }));
    if (!venta) {
      terminando.current = false;
      return;
    }
    void avisarAparatos(venta, deudor?.nombre ?? '');
    // La marca de cobro a medias sigue puesta hasta aquí: la venta la necesitaba.
    ticketCobrado();
    alTerminar(venta);
  }

  /** Lo que hace el botón grande. */
  function seguir(): void {
    // Otra caja subió un precio, o vendió algo de este ticket: el cambio que se iba a dar ya no es ese.
    if (paso.nC > 0 && paso.restanteC !== faltabaC.current) {
      faltabaC.current = paso.restanteC;
      toast(
        `El total cambió: ahora son ${formatearCentavos(paso.restanteC)}. Revisa con cuánto paga.`,
        'bad',
      );
    } else if (paso.parcial) abonarParte();
    else terminar();
  }

  return {
    totales,
    metodos,
    metodo,
    aFiado,
    /** Lo que dice el campo del monto. */
    escrito,
    /** Por qué no se toma. */
    problema,
    teclear(texto: string) {
      sinTeclear.current = false;
      faltabaC.current = paso.restanteC;
      setTecleado(hastaCentavos(texto));
    },
    pagos,
    quitarParte,
    enCurso,
    paso,
    listo,
    /** Enter escribirá el monto exacto. */
    enBlanco,
    posibleC,
    redondeado,
    cliente,
    elegirMetodo,
    ponerMonto,
    elegirCliente(id: string) {
      cliente.elegir(id);
      if (id) irAlMonto();
    },
    /** Con su nombre ya escrito sigue cuánto abona: en el nombre, un "20" sería "betto20". */
    empezarNuevo(escrito: string) {
      if (cliente.empezarNuevo(escrito) && escrito.trim()) irAlMonto();
    },
    ponerExacto,
    alternarRedondeo() {
      if (posibleC === 0 || enCurso) return pitidoDeError();
      const nuevoC: Centavos = totales.subtotalC + (redondeado ? 0 : posibleC);
      // Lo que pagaba exacto lo sigue pagando: si no, esos centavos quedarían por cobrar aparte.
      if (paso.nC === totalC) ponerMonto(escribirCentavos(nuevoC));
      faltabaC.current = nuevoC;
      setRedondear(!redondear);
    },
    seguir,
    /** Enter sin monto lo escribe exacto; el segundo Enter termina. */
    alEntrar() {
      if (enBlanco) ponerExacto();
      else seguir();
    },
    /** Ya entró dinero: no se puede dejar el cobro a medias. */
    puedeSalir(): boolean {
      if (!enCurso) return true;
      const pagado = formatearCentavos(paso.pagadoC);
      toast(`Ya entraron ${pagado} de este ticket: termina el cobro o fía lo que falta.`, 'bad');
      return false;
    },
  };
}

export type CobroDelTicket = ReturnType<typeof useCobro>;

function queFallo({ aparato, conCajon }: FallaAlCobrar): string {
  if (aparato === 'cajon') return 'El cajón no abrió';
  return conCajon ? 'El ticket no se imprimió y el cajón no abrió' : 'El ticket no se imprimió';
}

/** El ticket y el cajón salen por su cuenta: nadie los espera y su falla no deshace la venta. */
function useAparatosDelCobro() {
  const tienda = useTiendaAhora();
  return async (venta: Venta, cliente: string) => {
    const { config, getProducto, toast } = tienda();
    const { negocio, telefono } = config.identidad;
    const datos = { negocio, telefono: formatearTelefono(telefono), cliente, getProducto };
    const fallas = await aparatosAlCobrar(venta, datos);
    for (const falla of fallas) toast(`${queFallo(falla)}. ${mensajeDeAparato(falla)}`, 'bad');
  };
}
