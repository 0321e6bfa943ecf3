/*
 * Shows one supplier's account: a header with contact data and buttons, three money figures,
 * whatever is still open with them, and a tabbed table. DetalleProveedor takes the lists from the
 * store, works out the figures on render and gives Cabeza plain yes/no answers instead of amounts.
 * The tab id lives in local state and picks a component from PESTANAS_PROVEEDOR; that component
 * gets the supplier id and reads the store by itself. Nothing is paid or edited here: the header
 * buttons send the id up through onPagar and onEditar, and the parent opens the matching window.
 */
import { useState } from 'react';
import { enlaceWhatsApp, formatearTelefono, telefonoValido } from '../../../../base/contacto.ts';
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import type { Proveedor } from '../../../../base/tipos/proveedores.ts';
import {
  compradoAProveedor,
  pendientesDeProveedor,
} from '../../../../reglas/proveedores/cuentaDeProveedor.ts';
import { deudaProveedor } from '../../../../reglas/proveedores/deudas.ts';
import { condicionesDePago } from '../../../../reglas/proveedores/ficha.ts';
import { totalSaldosDeProveedor } from '../../../../reglas/proveedores/saldos.ts';
import { diasParaVisita, textoDiasDeVisita } from '../../../../reglas/proveedores/visitas.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { DevolucionesEnEspera } from '../../../compartido/surtido/DevolucionesEnEspera.tsx';
import { IntercambiosYSaldos } from '../../../compartido/surtido/IntercambiosYSaldos.tsx';
import { abrirWhatsApp } from '../../../componentes/comunes/abrirWhatsApp.ts';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Pestanas } from '../../../componentes/controles/Pestanas.tsx';
import { CifrasDeCuenta } from '../../../componentes/datos/CifrasDeCuenta.tsx';
import { Iniciales } from '../../../componentes/datos/Iniciales.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { IconChat } from '../../../componentes/iconos/iconos.ts';
import { EntregasDeProveedor } from './EntregasDeProveedor.tsx';
import { PagosAProveedor } from './PagosAProveedor.tsx';
import { ProductosDeProveedor } from './ProductosDeProveedor.tsx';

interface Propiedades {
  /**
   * Must match a supplier in the store's list; otherwise the whole detail draws as null.
   */
  proveedorId: IdDe<'proveedor'>;
  onPagar: (proveedorId: IdDe<'proveedor'>) => void;
  onEditar: (proveedorId: IdDe<'proveedor'>) => void;
}

/**
 * One table drives both the tab strip and the content under it, so a new tab needs just an entry
 * here. Each Comp is rendered through the same call with proveedorId, so it has to accept that
 * prop and no other required one.
 */
export const PESTANAS_PROVEEDOR = [
  { id: 'entregas', label: 'Entregas', Comp: EntregasDeProveedor },
  { id: 'pagos', label: 'Pagos', Comp: PagosAProveedor },
  { id: 'productos', label: 'Productos', Comp: ProductosDeProveedor },
] as const;

/**
 * Works out to 'entregas' | 'pagos' | 'productos'. It depends on the 'as const' above: without it
 * the id would widen to string and a mistyped tab would compile.
 */
type IdPestana = (typeof PESTANAS_PROVEEDOR)[number]['id'];

/** Quién es, cómo se le localiza, cómo va su cuenta y qué trae. */
export function DetalleProveedor({ proveedorId, onPagar, onEditar }: Propiedades) {
  const listas = useStore((t) => ({
    proveedores: t.proveedores,
    recepciones: t.recepciones,
    intercambios: t.intercambios,
    devolucionesProveedor: t.devolucionesProveedor,
  }));
  const ahora = useAhora('hora');
  // Starts on the deliveries. Proveedores renders this component with the supplier id as key, so
  // choosing another supplier mounts it again and returns to this tab.
  const [activa, setActiva] = useState<IdPestana>('entregas');
  const proveedor = listas.proveedores.find(({ id }) => id === proveedorId);
  // Has to stay below the hooks: returning before them would change how many run between renders,
  // which React does not allow.
  if (!proveedor) return null;

  const { recepciones, intercambios, devolucionesProveedor } = listas;
  // An amount in this component, but Cabeza receives it as the boolean debes > 0 under the same
  // name.
  const debes = deudaProveedor(recepciones, proveedorId);
  const teDebe = totalSaldosDeProveedor(intercambios, proveedorId);
  // Counts by the pagado flag and not by balance, so a delivery with a partial payment still
  // counts as one. With three deliveries of this supplier and one marked pagado, the note under
  // 'Le debes' speaks of 2.
  const sinPagar = recepciones.filter((r) => r.proveedorId === proveedorId && !r.pagado).length;
  // Exchanges and returns are shown or hidden together on this single total, so the tabs follow
  // the figures directly when this supplier has nothing waiting.
  const conPendientes =
    pendientesDeProveedor({ intercambios, devolucionesProveedor }, proveedorId, ahora).total > 0;
  // The assertion holds because activa is typed from the ids of this same array, so the search
  // finds an entry for whatever value the state can take.
  const { Comp } = PESTANAS_PROVEEDOR.find(({ id }) => id === activa)!;
  return (
    <>
      <Panel>
        <Cabeza
          proveedor={proveedor}
          pasaHoy={diasParaVisita(proveedor, ahora) === 0}
          debes={debes > 0}
          onPagar={onPagar}
          onEditar={onEditar}
        />
        {proveedor.notas && <p className="prov-notas">{proveedor.notas}</p>}
        <CifrasDeCuenta
          cifras={[
            {
              nombre: 'Le debes',
              valor: formatearPesos(debes),
              tono: debes > 0 ? 'warn' : undefined,
              nota: contarCon(sinPagar, 'entrega sin pagar', 'entregas sin pagar'),
            },
            {
              nombre: 'Te debe',
              valor: formatearPesos(teDebe),
              tono: teDebe > 0 ? 'pos' : undefined,
              nota: 'Por intercambios y devoluciones',
            },
            {
              nombre: 'Le compraste',
              valor: formatearPesos(compradoAProveedor(recepciones, proveedorId, 30, ahora)),
              nota: 'En los últimos 30 días',
            },
          ]}
        />
      </Panel>
      {conPendientes && (
        <>
          <IntercambiosYSaldos proveedorId={proveedorId} />
          <DevolucionesEnEspera proveedorId={proveedorId} />
        </>
      )}
      <Pestanas tabs={PESTANAS_PROVEEDOR} activa={activa} onElegir={setActiva} />
      <div className="prov-tabla">
        <Comp proveedorId={proveedorId} />
      </div>
    </>
  );
}

/**
 * Trades the id for the supplier already found, so the header does not search the list again and
 * cannot meet a missing one.
 */
interface PropiedadesDeCabeza extends Omit<Propiedades, 'proveedorId'> {
  proveedor: Proveedor;
  pasaHoy: boolean;
  debes: boolean;
}

/**
 * Name, one line of contact data and the actions. Editing and paying need the 'proveedores'
 * permission; the WhatsApp button does not, and depends on the phone being valid. With nothing
 * owed, the payment button stays visible but disabled, and its title says why.
 */
function Cabeza({ proveedor, pasaHoy, debes, onPagar, onEditar }: PropiedadesDeCabeza) {
  const { toast, puedeCambiar } = useStore((t) => ({ toast: t.toast, puedeCambiar: t.puede('proveedores') }));
  const { id, nombre, telefono, diasCredito, diasVisita } = proveedor;
  const visitas = textoDiasDeVisita(diasVisita);
  // An empty phone text becomes 'Sin teléfono', so that part is always present, while an empty
  // visit text is falsy and filter(Boolean) removes it. Without the filter, the join would leave a
  // dangling ' · ' at the end for suppliers with no visit days.
  const datos = [
    formatearTelefono(telefono) || 'Sin teléfono',
    condicionesDePago(diasCredito),
    visitas && `Pasa ${visitas}`,
  ].filter(Boolean);

  // Waits for the result because opening WhatsApp can fail; the notice then gives the formatted
  // number so the person can call instead. Its button is drawn when telefonoValido accepts the
  // phone, so there is a number to show.
  const escribirle = async () => {
    const abierto = await abrirWhatsApp(enlaceWhatsApp(telefono));
    if (!abierto.ok) toast(`No pude abrir WhatsApp. Márcale al ${formatearTelefono(telefono)}.`, 'bad');
  };
  return (
    <header className="prov-cabeza">
      <Iniciales nombre={nombre} />
      <div>
        <h3>{nombre}</h3>
        <small>{datos.join(' · ')}</small>
      </div>
      <div className="prov-cabeza-botones">
        {pasaHoy && <Ficha tono="ok">Pasa hoy</Ficha>}
        {telefonoValido(telefono) && (
          <Boton tipo="renglon" icono={IconChat} className="btn-wa" onClick={escribirle}>
            WhatsApp
          </Boton>
        )}
        {puedeCambiar && (
          <>
            <Boton tipo="renglon" onClick={() => onEditar(id)}>
              Editar
            </Boton>
            <Boton
              disabled={!debes}
              title={debes ? undefined : 'No le debes nada'}
              onClick={() => onPagar(id)}
            >
              Registrar pago
            </Boton>
          </>
        )}
      </div>
    </header>
  );
}
