/*
 * Asks, in order, for the product, quantity, total, sale price, supplier and payment of a
 * delivery. Every field writes raw answers through set, and derivar in the flow recomputes units,
 * costs, margin and shortfall, which come back as d. Each step's aplica decides whether it is
 * asked and completo whether its answer is enough. Later steps lean on earlier ones: without units
 * there is no cost, and without a cost there is no margin to show.
 */
import { useState } from 'react';
import { pesosPorCantidad } from '../../base/dinero.ts';
import { escribirPesos, formatearPesos, formatearPorcentaje } from '../../base/formatos.ts';
import { plural } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { sinPreciosFijos } from '../../reglas/productos/preciosPorParte.ts';
import {
  cantidadDeProducto,
  suenaFemenino,
  unidadBaseProducto,
  unidadDe,
} from '../../reglas/productos/unidades.ts';
import { condicionesDePago } from '../../reglas/proveedores/ficha.ts';
import { usePesosDelTurno } from '../../ui/compartido/caja/usePesosDelTurno.ts';
import { ElegirProducto } from '../../ui/compartido/guiado/campos/Buscadores.tsx';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { ElegirFuente } from '../../ui/compartido/guiado/campos/ElegirFuente.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { PreguntaAparte } from '../../ui/compartido/guiado/campos/PreguntaAparte.tsx';
import { CampoDecimal, CampoFijo, CampoPesos } from '../../ui/compartido/guiado/campos/Textos.tsx';
import { fuenteCompleta } from '../../ui/compartido/guiado/lecturas.ts';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { AvisoDeCantidad } from './AvisoDeCantidad.tsx';
import type { DatosReabasto, ReabastoDerivado } from './reabastecer.ts';

type Paso = PropiedadesDePaso<DatosReabasto, ReabastoDerivado>;

/** Ni su precio ni sus cajas son los del que se había elegido: lo que llegó se vuelve a preguntar. */
const deOtroProducto = ({ empaques }: DatosReabasto, { proveedorId }: Producto): Partial<DatosReabasto> => ({
  proveedorId: proveedorId ?? '',
  precio: null,
  ...(empaques && { empaques: '', sueltas: '' }),
});

/**
 * Wraps set so that choosing a product can also reset answers that belonged to the previous one.
 */
const QueLlego = ({ datos, set, ctx, opciones }: Paso) => (
  <ElegirProducto
    ctx={ctx}
    candidatos={opciones}
    datos={datos}
    set={(cambios) => {
      const elegido = ctx.productos.find(({ id }) => id === cambios.productoId);
      // Picking the same product again, or a change that carries no known productoId, passes
      // through untouched.
      const esOtro = elegido && elegido.id !== datos.productoId;
      // The resets are spread last so they win over cambios. Typed boxes are cleared along with
      // the loose units, because 2 boxes of one product are not the same quantity in another; a
      // quantity typed as loose units alone is kept.
      set(esOtro ? { ...cambios, ...deOtroProducto(datos, elegido) } : cambios);
    }}
  />
);

/**
 * Shows a box field beside the loose field when the product comes in packs, and the loose field
 * alone otherwise. Both hold text; the total in d.unidades decides whether the warning or the
 * inventory row appears, so an unreadable entry never shows as stock coming in.
 */
function CuantoLlego({ datos, set, d: { prod, contiene, unidades } }: Paso) {
  const { label, genero } = unidadDe(unidadBaseProducto(prod));
  // contiene is 0 for a product without packs, and then the loose field takes the focus and asks
  // for the whole quantity.
  const enEmpaque = contiene > 0;
  // Uses || so that an empty pack name also falls back to a word the labels can pluralise.
  const empaque = prod?.empaque?.nombre || 'caja';
  // The labels must agree in gender with the pack's name, not with the product's unit.
  const femenino = suenaFemenino(empaque);
  return (
    <>
      <div className="ag-juntos">
        {enEmpaque && (
          <CampoDecimal
            foco
            clave="empaques"
            etiqueta={`${femenino ? 'Cuántas' : 'Cuántos'} ${plural(empaque)}`}
            pista={`Cada ${femenino ? 'una' : 'uno'} trae ${contiene}`}
            placeholder="0"
            datos={datos}
            set={set}
          />
        )}
        <CampoDecimal
          foco={!enEmpaque}
          clave="sueltas"
          etiqueta={`${label} ${genero === 'f' ? 'sueltas' : 'sueltos'}`}
          pista={enEmpaque ? 'Lo que vino fuera de caja' : 'Lo que llegó en total'}
          placeholder="0"
          datos={datos}
          set={set}
        />
      </div>
      {unidades <= 0 && <AvisoDeCantidad escrito={datos.sueltas || datos.empaques} producto={prod} />}
      {unidades > 0 && (
        <BloqueDatos>
          <RenglonDato etiqueta="Entran al inventario" valor={cantidadDeProducto(unidades, prod)} tono="ok" />
        </BloqueDatos>
      )}
    </>
  );
}

/**
 * Paying more is a warning, paying less is good, and no change has no colour.
 */
const comoCambio = (dif: number) => (dif === 0 ? undefined : dif > 0 ? 'warn' : 'ok');

/**
 * Compares this order's unit cost with the previous one as the total is typed. The difference is
 * shown for the whole delivery: 0.50 more on each of 54 units reads as 27 pesos. The notice about
 * the drawer does not block anything; with 500 in it and a total of 675, it says 175 would have to
 * come from elsewhere, and the payment step settles that.
 */
function CuantoCobraron({ datos, set, d }: Paso) {
  // calc exists as soon as there are units, even with no total, so the block below also waits for
  // total > 0; otherwise it would present a cost nobody has stated.
  const { prod, calc, total, unidades, costoAntes, costoAhora, difUnidad, enCaja, faltante } = d;
  const tono = comoCambio(difUnidad);
  const enPesos = usePesosDelTurno();
  return (
    <>
      <CampoPesos
        foco
        clave="total"
        etiqueta="Total del pedido"
        pista="Con flete y extras: todo entra al costo."
        datos={datos}
        set={set}
      />
      {calc && total > 0 && (
        <BloqueDatos>
          <RenglonDato
            etiqueta={`Te salió cada ${unidadDe(unidadBaseProducto(prod)).singular}`}
            valor={formatearPesos(costoAhora)}
          />
          {costoAntes > 0 && (
            <RenglonDato etiqueta="Antes te costaba" valor={formatearPesos(costoAntes)} tono={tono} />
          )}
          {difUnidad !== 0 && (
            <RenglonDato
              etiqueta={difUnidad > 0 ? 'Pagaste de más' : 'Pagaste de menos'}
              valor={formatearPesos(pesosPorCantidad(Math.abs(difUnidad), unidades))}
              tono={tono}
            />
          )}
          <RenglonDato etiqueta="Costo promedio del estante" valor={formatearPesos(calc.promedio)} />
        </BloqueDatos>
      )}
      {faltante > 0 && (
        <AvisoDePaso>
          En el cajón hay {enPesos(enCaja)}. Si lo pagas hoy, {formatearPesos(faltante)} tendrían que salir de
          otro lado — eso se decide más adelante.
        </AvisoDePaso>
      )}
    </>
  );
}

/**
 * Edits the sale price and shows what it leaves over the averaged shelf cost. While datos.precio
 * is null the field displays the product's current price without storing it, so leaving it alone
 * stays distinguishable from typing the same number. An emptied field is kept as empty text,
 * because ?? replaces null and not ''.
 */
function AComoSeVende({ datos, set, d }: Paso) {
  const { prod, calc, precioNuevo, estorba, margenNuevo, bajoObjetivo, objetivo, precioObjetivo, dejaria } =
    d;
  // A price of 0 means there is none to suggest, so the field starts blank instead of showing a
  // zero.
  const deAntes = prod?.precio ?? 0;
  return (
    <>
      <div className="ag-juntos">
        <CampoFijo etiqueta="Precio de antes" valor={formatearPesos(deAntes)} />
        <CampoPesos
          foco
          clave="precio"
          etiqueta="Precio nuevo"
          pista="Déjalo igual si no quieres moverlo."
          datos={{ ...datos, precio: datos.precio ?? (deAntes > 0 ? escribirPesos(deAntes) : '') }}
          set={set}
        />
      </div>
      {calc && precioNuevo > 0 && (
        <BloqueDatos>
          <RenglonDato
            etiqueta="Margen que te queda"
            valor={formatearPorcentaje(margenNuevo)}
            tono={bajoObjetivo ? 'warn' : 'ok'}
          />
          <RenglonDato
            etiqueta="Si vendes todo lo que entró"
            valor={formatearPesos(dejaria)}
            tono={precioNuevo > calc.promedio ? 'ok' : 'bad'}
          />
        </BloqueDatos>
      )}
      {estorba && <AvisoDePaso alto>{estorba}</AvisoDePaso>}
      {bajoObjetivo && (
        <AvisoDePaso>
          Tu objetivo es {objetivo}%. Para llegar, tendrías que venderlo a {formatearPesos(precioObjetivo)}.
        </AvisoDePaso>
      )}
    </>
  );
}

/**
 * The empty id matches the empty proveedorId in datos, so this option appears selected when no
 * supplier is set.
 */
const SIN_PROVEEDOR = { id: '', titulo: 'Sin proveedor', detalle: 'No lo quiero registrar' };

/**
 * Serves both the supplier step and the payment step. With obligado the option of no supplier is
 * dropped, because a debt needs someone to owe it to.
 */
const ElegirProveedor = ({ datos, set, ctx, obligado = false }: Paso & { obligado?: boolean }) => (
  <ElegirUna
    columnas={2}
    valor={datos.proveedorId}
    onElegir={(proveedorId) => set({ proveedorId })}
    opciones={[
      ...(obligado ? [] : [SIN_PROVEEDOR]),
      ...ctx.proveedores.map(({ id, nombre, diasCredito }) => ({
        id,
        titulo: nombre,
        detalle: condicionesDePago(diasCredito),
      })),
    ]}
  />
);

/**
 * Asks whether the order is paid, then either where the money came from or whom it is owed to.
 * Changing between the two answers clears fuente, so a source chosen for a payment does not linger
 * on a debt.
 */
function YaLoPagaste(paso: Paso) {
  // The whole props object is kept because ElegirProveedor receives it unchanged.
  const { datos, set, ctx, d } = paso;
  // Al elegirlo aquí mismo la pregunta se queda, por si fue otro.
  const [sinDecirQuien] = useState(datos.proveedorId === '');
  // yaPagado has three states, and null must select neither option; treating it as false would
  // show a debt nobody declared.
  return (
    <>
      <ElegirUna
        columnas={2}
        valor={datos.yaPagado === null ? null : datos.yaPagado ? 'si' : 'no'}
        onElegir={(id) => set({ yaPagado: id === 'si', fuente: null })}
        opciones={[
          { id: 'si', titulo: 'Ya lo pagué', detalle: 'El dinero ya salió' },
          { id: 'no', titulo: 'Quedé a deber', detalle: 'Se le paga después' },
        ]}
      />
      {datos.yaPagado && <ElegirFuente datos={datos} set={set} total={d.total} enCaja={d.enCaja} />}
      {datos.yaPagado === false &&
        sinDecirQuien &&
        (ctx.proveedores.length > 0 ? (
          <PreguntaAparte titulo="¿A quién?" ayuda="Para quedar a deber hace falta saber a quién.">
            <ElegirProveedor {...paso} obligado />
          </PreguntaAparte>
        ) : (
          <AvisoDePaso alto>
            Para quedar a deber hace falta saber a quién, y todavía no tienes proveedores.
          </AvisoDePaso>
        ))}
    </>
  );
}

export const PASOS_REABASTECER: readonly PasoFlujo<DatosReabasto, ReabastoDerivado>[] = [
  {
    id: 'producto',
    titulo: '¿Cuál de estos llegó?',
    ayuda: 'Toca el producto que te entregaron. Si es nuevo y no aparece, primero hay que darlo de alta.',
    // Skipped when the flow starts with a known product. An id that matches nothing leaves prod
    // null, so the question is asked.
    aplica: (_, { prod }) => !prod,
    completo: (_, { prod }) => prod !== null,
    Campo: QueLlego,
  },
  {
    id: 'cantidad',
    titulo: '¿Cuánto llegó?',
    ayuda: 'Si vino en cajas, pon las cajas y aparte lo que llegó suelto.',
    aplica: () => true,
    // Unreadable text, negative amounts and split pieces all arrive here as 0 units, which keeps
    // the step pending.
    completo: (_, { unidades }) => unidades > 0,
    Campo: CuantoLlego,
  },
  {
    id: 'total',
    titulo: '¿Cuánto te cobraron?',
    ayuda: 'El total del pedido, con flete y cualquier extra: todo eso es parte del costo.',
    aplica: () => true,
    // Units are checked again because the total is turned into a cost per unit; a quantity that
    // stops being valid reopens this step too.
    completo: (_, { total, unidades }) => total > 0 && unidades > 0,
    Campo: CuantoCobraron,
  },
  {
    id: 'precio',
    titulo: '¿A cómo lo vendes ahora?',
    ayuda: 'Con el costo nuevo, esto es lo que te dejaría cada pieza.',
    // An untouched price counts as answered when the product already has one, since precioNuevo
    // falls back to it. A typed price is refused while estorba names another price it conflicts
    // with.
    aplica: () => true,
    // Lo que se vende por dinero no tiene precio, y sigue sin él.
    completo: ({ precio }, { prod, precioNuevo, estorba }) =>
      (precioNuevo > 0 && !estorba) || (!precio && prod !== null && sinPreciosFijos(prod)),
    Campo: AComoSeVende,
  },
  {
    id: 'proveedor',
    titulo: '¿Quién te lo trajo?',
    ayuda: 'Ya viene puesto el de la última vez. Cámbialo solo si fue otro.',
    // With no suppliers registered there is nothing to choose from.
    aplica: (_, __, { proveedores }) => proveedores.length > 0,
    // Having no supplier is a valid answer here; the payment step is the one that demands a
    // supplier, when the order is left owing.
    completo: () => true,
    Campo: ElegirProveedor,
  },
  {
    id: 'pago',
    titulo: '¿Ya lo pagaste?',
    ayuda: 'De aquí sale si el dinero salió del cajón o si le quedaste a deber.',
    aplica: () => true,
    // A payment needs a source that can cover it: 675 from a drawer holding 500 is not complete,
    // but splitting it is. A debt needs a supplier. While yaPagado is null neither branch passes.
    completo: (datos, { total, enCaja }) =>
      datos.yaPagado
        ? fuenteCompleta(datos, total, enCaja)
        : datos.yaPagado === false && datos.proveedorId !== '',
    Campo: YaLoPagaste,
  },
];
