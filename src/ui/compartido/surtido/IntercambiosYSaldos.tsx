/*
 * Gathers what is unresolved with suppliers: goods set aside for an exchange, and balances that
 * suppliers still owe. Both lists come from the same stored exchanges, split by
 * intercambiosPendientes and saldosAFavor. An item set aside can go back to the shelf, be written
 * off as merma after a confirmation, or be exchanged in the HacerIntercambio window. The parent
 * keeps the ids for the confirmation and for the window; the cards call the store for the first
 * two outcomes.
 */
import { useState } from 'react';
import { formatearCantidad, formatearPesos } from '../../../base/formatos.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import type { Intercambio } from '../../../base/tipos/proveedores.ts';
import { REGRESO_AL_ALMACEN } from '../../../reglas/existencias/bajas.datos.ts';
import { bajaActiva } from '../../../reglas/existencias/bajas.ts';
import {
  diasApartado,
  intercambiosPendientes,
  valorDeApartado,
} from '../../../reglas/proveedores/apartados.ts';
import { DIAS_AVISO_APARTADO } from '../../../reglas/proveedores/intercambios.datos.ts';
import { saldosAFavor } from '../../../reglas/proveedores/saldos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconAlert } from '../../componentes/iconos/iconos.ts';
import { HacerIntercambio } from './HacerIntercambio.tsx';
import { PorResolver, TarjetaPorResolver } from './TarjetaPorResolver.tsx';
import { TarjetaSaldo } from './TarjetaSaldo.tsx';

/** Lo apartado que un proveedor va a cambiar y lo que debe; sin proveedor, lo de todos. */
export function IntercambiosYSaldos({ proveedorId }: { proveedorId?: IdDe<'proveedor'> | null }) {
  const intercambios = useStore((t) => t.intercambios);
  // A single id, so at most one card at a time is asking for confirmation.
  const [porDescartar, setPorDescartar] = useState<string | null>(null);
  const [porHacer, setPorHacer] = useState<string | null>(null);
  // The supplier filter is applied here for the items set aside, whereas saldosAFavor receives the
  // supplier id and all the exchanges.
  const pendientes = intercambiosPendientes(intercambios).filter(
    (i) => !proveedorId || i.proveedorId === proveedorId,
  );
  const saldos = saldosAFavor(intercambios, proveedorId);
  // Looked up among the visible pending ones: if the exchange is settled or filtered out, this
  // becomes null and the window closes even though porHacer still holds the id.
  const abierto = pendientes.find(({ id }) => id === porHacer) ?? null;
  // The heading appears if either list has something. The window is outside that check, so it is
  // not unmounted when the last item disappears.
  return (
    <>
      {pendientes.length + saldos.length > 0 && (
        <PorResolver titulo="Intercambios y saldos">
          {pendientes.map((pendiente) => (
            <Apartado
              key={pendiente.id}
              pendiente={pendiente}
              preguntando={porDescartar === pendiente.id}
              alPreguntar={setPorDescartar}
              alHacer={setPorHacer}
            />
          ))}
          {saldos.map((saldo) => (
            <TarjetaSaldo key={saldo.id} item={saldo} />
          ))}
        </PorResolver>
      )}
      <HacerIntercambio pendiente={abierto} onClose={() => setPorHacer(null)} />
    </>
  );
}

interface PropiedadesDeApartado {
  pendiente: Intercambio;
  /** Se está preguntando si se pasa a merma. */
  preguntando: boolean;
  /**
   * Null withdraws the question.
   */
  alPreguntar: (id: string | null) => void;
  alHacer: (id: string) => void;
}

function Apartado({ pendiente, preguntando, alPreguntar, alHacer }: PropiedadesDeApartado) {
  const { id, productoId, nombre, cantidad, base, proveedorNombre } = pendiente;
  const { oculta, regresar, descartar, toast, puede, bajas } = useStore((t) => ({
    oculta: t.oculta,
    regresar: t.regresarIntercambio,
    descartar: t.intercambioSinCambio,
    toast: t.toast,
    puede: t.puede('bajas'),
    bajas: t.bajas,
  }));
  // Hidden once here, because the same text is used in the card's description and again in the
  // merma question.
  const valor = oculta(formatearPesos(valorDeApartado(pendiente)));
  const dias = diasApartado(pendiente, useAhora('hora').getTime());
  // Goes ahead without asking first, unlike the merma. The notice depends on whether the product
  // has an active baja, since then the goods go to the storeroom and not to the shelf.
  const alEstante = () => {
    if (regresar(pendiente))
      toast(bajaActiva(bajas, productoId) ? REGRESO_AL_ALMACEN : 'Regresó al estante.');
  };
  // The question is withdrawn even if the store refuses; only the notice depends on the result.
  const pasarAMerma = () => {
    const listo = descartar(pendiente);
    alPreguntar(null);
    if (listo) toast('Pasó a merma.');
  };
  // Without permission botones is false and the card is just informative. While the question is
  // open its two buttons replace the usual three, so no other way out can be pressed midway. The
  // warning already shows on the day that equals DIAS_AVISO_APARTADO, not the day after.
  return (
    <TarjetaPorResolver
      ancla={`intercambio:${id}`}
      titulo={nombre}
      dias={dias}
      botones={
        puede &&
        (preguntando ? (
          <>
            <Boton tipo="renglon" onClick={() => alPreguntar(null)}>
              No
            </Boton>
            <Boton tipo="peligro" onClick={pasarAMerma}>
              Pasar a merma
            </Boton>
          </>
        ) : (
          <>
            <Boton tipo="renglon" onClick={alEstante}>
              Regresar al estante
            </Boton>
            <Boton tipo="renglon" onClick={() => alPreguntar(id)}>
              Ya no lo cambió
            </Boton>
            <Boton onClick={() => alHacer(id)}>Hacer intercambio</Boton>
          </>
        ))
      }
    >
      <p>
        {formatearCantidad(cantidad, base)} con {proveedorNombre} · {valor} al costo
      </p>
      {dias >= DIAS_AVISO_APARTADO && (
        <p className="por-resolver-aviso">
          <IconAlert size={16} />
          Lleva varios días sin resolverse.
        </p>
      )}
      {preguntando && <strong>Pasará a merma por {valor}.</strong>}
    </TarjetaPorResolver>
  );
}
