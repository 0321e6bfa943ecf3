/*
 * Records what customers asked for and the shop did not have, and lists it by period so the user
 * can register, restock or discard each item. The store holds the requests; this screen keeps the
 * date range and derives from both the list that feeds the summary, the bars and the rows. A row
 * only reports which button was pressed: the parent stores the chosen request or product id, and
 * that value opens the matching dialog. Closing a dialog sets its value back to null.
 */
import { type FormEvent, useMemo, useState } from 'react';
import { haceCuantosDias } from '../../../../base/formatos.ts';
import { otroConNombre } from '../../../../base/repetidos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Producto, Solicitud } from '../../../../base/tipos/catalogo.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { nombreRango, rangoDeDias, rangoDeHoy } from '../../../../reglas/periodo/periodo.ts';
import {
  MENCIONES_PARA_ALTA,
  type SolicitudDelPeriodo,
  solicitudesDelPeriodo,
} from '../../../../reglas/productos/solicitudes.ts';
import { useAterrizar } from '../../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { SelectorPeriodo } from '../../../compartido/periodo/SelectorPeriodo.tsx';
import { ProductoNuevo } from '../../../compartido/productos/ProductoNuevo.tsx';
import { Reabastecer } from '../../../compartido/surtido/Reabastecer.tsx';
import { useTareas } from '../../../compartido/tareas/useTareas.ts';
import { useMientrasSeVa } from '../../../componentes/comunes/useMientrasSeVa.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Entrada } from '../../../componentes/controles/Campo.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Barra, DatoDeResumen } from '../../../componentes/datos/Datos.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { IconChart, IconChat, IconNoHay, IconX } from '../../../componentes/iconos/iconos.ts';
import { Confirmar } from '../../../componentes/ventanas/Confirmar.tsx';
import './LoQueMePidieron.css';

const veces = (n: number) => contarCon(n, 'vez', 'veces');

/** Lo que buscaron y no había, para decidir qué conviene vender. */
export function LoQueMePidieron() {
  const { solicitudes, enVenta, registrarSolicitud, resolverSolicitud } = useStore((t) => ({
    solicitudes: t.solicitudes,
    enVenta: t.productosEnVenta,
    registrarSolicitud: t.registrarSolicitud,
    resolverSolicitud: t.resolverSolicitud,
  }));
  const { puedeHacer } = useTareas();
  // Computed once on mounting. It does not follow the clock, so a screen left open past midnight
  // still shows the earlier day until something sets the range again.
  const [rango, setRango] = useState(() => rangoDeHoy(new Date()));
  // Null means the dialog is closed. While it is set, its text prefills the product form, and its
  // id is what onCreado marks as resolved, with the new product's id or null if none is given.
  const [porDarDeAlta, setPorDarDeAlta] = useState<Solicitud | null>(null);
  // Holds a product id, not a request: restocking works on the product already on sale.
  const [llego, setLlego] = useState<string | null>(null);
  const [porDescartar, setPorDescartar] = useState<Solicitud | null>(null);
  const lista = useMemo(() => solicitudesDelPeriodo(solicitudes, rango), [solicitudes, rango]);
  // Relies on the list arriving with the most requested first. Each bar is measured against this
  // one: with 5 and 2 mentions the levels are 1 and 0.4. It is undefined when the list is empty,
  // which selects the empty panel and avoids dividing by it.
  const [masPedida] = lista;

  // A start date takes priority: if the request also carries solicitudClave, only the range is
  // applied. With neither, false is returned and nothing here changes.
  useAterrizar('abastecimiento', ({ solicitudClave, desde }) => {
    if (desde) {
      setRango(rangoDeDias(desde, new Date()));
      return true;
    }
    if (!solicitudClave) return false;
    // The row must be drawn before it can be landed on. If the current period leaves it out, the
    // range goes back to today's.
    if (!lista.some(({ solicitud }) => solicitud.clave === solicitudClave)) setRango(rangoDeHoy(new Date()));
    // Must match the data-ancla that RenglonDeSolicitud puts on its row.
    return `solicitud:${solicitudClave}`;
  });

  // Passes the store's result back to the form, which uses it to decide whether to clear the
  // field.
  const anotar = (texto: string) => {
    const anotada = registrarSolicitud(texto);
    // Con otros días a la vista, la que se acaba de anotar no saldría.
    const ahora = new Date();
    // A range that already includes this moment is left as the user chose it. If it ended
    // yesterday, ahora is later than rango.hasta and the view jumps to today. Nothing moves when
    // the note was not recorded.
    if (anotada && (ahora < rango.desde || ahora > rango.hasta)) setRango(rangoDeHoy(ahora));
    return anotada;
  };

  return (
    <>
      <div className="cuatro-datos abas-tres-datos">
        <DatoDeResumen
          icono={<IconChat />}
          titulo="Peticiones"
          valor={lista.reduce((suma, s) => suma + s.veces, 0)}
        >
          {nombreRango(rango, new Date())}
        </DatoDeResumen>
        <DatoDeResumen icono={<IconNoHay />} tinta={2} titulo="Productos buscados" valor={lista.length}>
          Distintos en este periodo
        </DatoDeResumen>
        <DatoDeResumen
          icono={<IconChart />}
          tinta={3}
          titulo="El más pedido"
          valor={masPedida?.solicitud.texto ?? '—'}
        >
          {masPedida ? veces(masPedida.veces) : 'Nada registrado'}
        </DatoDeResumen>
      </div>
      <div className="abas-linea">
        <Anotar alAnotar={anotar} />
        <SelectorPeriodo rango={rango} onChange={setRango} />
      </div>
      {masPedida ? (
        <Panel
          alRas
          titulo="Más pedidos primero"
          accion={<small>Desde {MENCIONES_PARA_ALTA} peticiones puedes darlos de alta</small>}
        >
          <ul className="abas-solicitudes">
            {lista.map((pedida) => (
              <RenglonDeSolicitud
                key={pedida.solicitud.id}
                pedida={pedida}
                nivel={pedida.veces / masPedida.veces}
                producto={
                  enVenta.find(({ id }) => id === pedida.solicitud.productoId) ??
                  otroConNombre(enVenta, pedida.solicitud.texto)
                }
                alDarDeAlta={puedeHacer('nuevo') ? setPorDarDeAlta : undefined}
                alLlegar={puedeHacer('reabastecer') ? setLlego : undefined}
                alDescartar={setPorDescartar}
              />
            ))}
          </ul>
        </Panel>
      ) : (
        <Panel>
          <Vacio title="Nadie ha pedido nada que falte">
            Cuando un cliente busque algo que no tengas, anótalo aquí. Si lo piden varias veces, podrás darlo
            de alta como producto.
          </Vacio>
        </Panel>
      )}
      <ProductoNuevo
        open={porDarDeAlta !== null}
        nombreInicial={porDarDeAlta?.texto}
        onClose={() => setPorDarDeAlta(null)}
        onCreado={(producto) => porDarDeAlta && resolverSolicitud(porDarDeAlta.id, producto?.id ?? null)}
      />
      <Reabastecer open={llego !== null} productoInicial={llego} onClose={() => setLlego(null)} />
      <DescartarSolicitud solicitud={porDescartar} onClose={() => setPorDescartar(null)} />
    </>
  );
}

function Anotar({ alAnotar }: { alAnotar: (texto: string) => boolean | null }) {
  const [texto, setTexto] = useState('');
  const anotar = (evento: FormEvent) => {
    // Without this the browser would submit the form itself and reload the page.
    evento.preventDefault();
    // The text is cleared only if it was recorded; on a falsy result it stays for the user to
    // correct. Blank text does not get this far, since a disabled submit button also stops Enter.
    if (alAnotar(texto)) setTexto('');
  };
  return (
    <form className="abas-anotar" onSubmit={anotar}>
      <Entrada
        autoFocus
        icono={IconNoHay}
        aria-label="Producto que buscó el cliente"
        placeholder="Anota lo que buscó el cliente…"
        autoComplete="off"
        value={texto}
        onChange={({ target }) => setTexto(target.value)}
      />
      <Boton type="submit" tecla="Enter" disabled={!texto.trim()}>
        Anotar
      </Boton>
    </form>
  );
}

interface PropiedadesDeRenglon {
  /**
   * Carries the request plus the figures for the chosen period, so veces here may be lower than
   * the request's overall total.
   */
  pedida: SolicitudDelPeriodo;
  /** Frente a la más pedida, de 0 a 1. */
  nivel: number;
  /** Ya se vende: lo que falta es que llegue. */
  producto: Producto | null;
  /** Sin permiso no hay botón. */
  alDarDeAlta?: (solicitud: Solicitud) => void;
  alLlegar?: (productoId: IdDe<'producto'>) => void;
  alDescartar: (solicitud: Solicitud) => void;
}

/**
 * Offers at most one main action, and only once alcanza is true: restock if the product is on
 * sale, register it if not. A resolved request shows its label instead. For example, a resolved
 * request whose product has stock 0 counts as unresolved and offers the entry button; with stock
 * 12 it shows the label. If no product is found, resuelto is kept as stored.
 */
function RenglonDeSolicitud({
  pedida,
  nivel,
  producto,
  alDarDeAlta,
  alLlegar,
  alDescartar,
}: PropiedadesDeRenglon) {
  const { solicitud, alcanza } = pedida;
  const { texto, clave } = solicitud;
  // Lo que se dio de alta y se acabó hace falta otra vez.
  const resuelto = solicitud.resuelto && !(producto && producto.stock <= 0);
  return (
    <li className="abas-solicitud" data-ancla={`solicitud:${clave}`} data-alcanza={alcanza || undefined}>
      <div>
        <strong>{texto}</strong>
        <small>
          Última vez: {haceCuantosDias(pedida.ultima)}
          {alcanza && !resuelto && !producto && ' · listo para dar de alta'}
        </small>
      </div>
      <Barra nivel={nivel} />
      <Ficha tono={alcanza ? 'warn' : undefined}>{veces(pedida.veces)}</Ficha>
      <span>
        {resuelto && <Ficha tono="ok">Ya se dio de alta</Ficha>}
        {!resuelto && alcanza && producto && alLlegar && (
          <Boton tipo="renglon" onClick={() => alLlegar(producto.id)}>
            Registrar entrada
          </Boton>
        )}
        {!resuelto && alcanza && !producto && alDarDeAlta && (
          <Boton tipo="renglon" onClick={() => alDarDeAlta(solicitud)}>
            Dar de alta
          </Boton>
        )}
      </span>
      <Boton
        tipo="mini"
        icono={IconX}
        aria-label={`Descartar ${texto}`}
        title="Descartar: decidí no venderlo"
        onClick={() => alDescartar(solicitud)}
      />
    </li>
  );
}

/**
 * Stays mounted all the time and opens when it receives a request, so the parent controls it
 * entirely through that value.
 */
function DescartarSolicitud({ solicitud, onClose }: { solicitud: Solicitud | null; onClose: () => void }) {
  const descartar = useStore((t) => t.descartarSolicitud);
  // Used just for the subtitle, so that the name can remain while the window closes. Opening and
  // discarding depend on solicitud itself.
  const cual = useMientrasSeVa(solicitud, solicitud?.id ?? null)?.valor;
  return (
    <Confirmar
      open={solicitud !== null}
      onClose={onClose}
      title="Descartar solicitud"
      sub={cual?.texto}
      peligro
      verbo="Sí, quitarlo"
      alConfirmar={() => {
        // Once the parent has cleared the request there is nothing to discard, so a late
        // confirmation only calls onClose.
        if (solicitud) descartar(solicitud.id);
        onClose();
      }}
    >
      <p>¿Decidiste no vender este producto? Lo quitaremos de la lista de solicitudes.</p>
      <p>Si alguien vuelve a pedirlo, aparecerá de nuevo con una petición.</p>
    </Confirmar>
  );
}
