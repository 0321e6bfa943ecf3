/*
 * Asks for the product, the name, the quantity and the price of a sale form, skipping what is
 * already known. The aplica and completo tests mix two sources: the raw answers, which tell what
 * the user actually said, and the derived values, where an existing form fills the gaps. Removing
 * a form needs just the product and a name that exists, so the quantity and price steps drop out.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { precioDeCantidad } from '../../reglas/existencias/valor.ts';
import { ElegirTexto } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoDecimal, CampoPesos, CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { DatosForma, FormaDerivada } from './forma.ts';
import { QueProducto } from './QueProducto.tsx';

type Paso = PropiedadesDePaso<DatosForma, FormaDerivada>;

/**
 * While removing, the free text field disappears: a name that is not among the existing forms
 * could not be removed.
 */
const QueForma = ({ datos, set, d: { formas, existente } }: Paso) => (
  <>
    {formas.length > 0 && (
      <ElegirTexto
        valores={formas.map(({ nombre }) => nombre)}
        valor={existente?.nombre}
        onElegir={(forma) => set({ forma })}
      />
    )}
    {!datos.quitar && (
      <CampoTexto foco clave="forma" etiqueta="Nombre" placeholder="Media tapa" datos={datos} set={set} />
    )}
  </>
);

const CuantoLleva = ({ datos, set, d: { p, unidades } }: Paso) => (
  <CampoDecimal
    foco
    clave="cantidad"
    etiqueta={`Cantidad, en ${p ? unidades : 'su unidad'}`}
    placeholder="15"
    datos={datos}
    set={set}
  />
);

const AComoLaDas = ({ datos, set, d: { p, cantidad, deja } }: Paso) => (
  <>
    <CampoPesos foco clave="precio" etiqueta="Precio" datos={datos} set={set} />
    {p && cantidad > 0 && (
      <p className="ag-pista">A precio normal serían {formatearPesos(precioDeCantidad(p, cantidad))}.</p>
    )}
    {deja?.pierde && <AvisoDePaso alto>{deja.texto}</AvisoDePaso>}
  </>
);

export const PASOS_FORMA: readonly PasoFlujo<DatosForma, FormaDerivada>[] = [
  {
    id: 'producto',
    titulo: '¿De qué producto?',
    ayuda: 'La forma de venta es de un producto: «media tapa» de huevo, «bolsita» de cacahuate.',
    aplica: (_, { p }) => !p,
    completo: (_, { p }) => p !== null,
    Campo: QueProducto,
  },
  {
    id: 'forma',
    titulo: '¿Qué forma?',
    ayuda: 'Su nombre como se dice en el mostrador. Si ya existe, se cambia; si no, se crea.',
    // With a product and a name this is skipped, except when removing a name that matches no form;
    // then it comes back so that one of the listed forms can be picked.
    aplica: ({ quitar }, { p, nombre, existente }) => !p || !nombre || (quitar && !existente),
    completo: ({ quitar }, { nombre, existente }) => nombre !== '' && (!quitar || existente !== null),
    Campo: QueForma,
  },
  {
    id: 'cantidad',
    titulo: '¿Cuánto lleva?',
    ayuda: 'Lo que sale del inventario cada vez que se vende esta forma.',
    // An existing form lends its stored quantity to cantidad, so naming "tapa" already gives 30
    // and this is not asked.
    aplica: ({ quitar }, { cantidad }) => !quitar && cantidad <= 0,
    completo: (_, { cantidad }) => cantidad > 0,
    Campo: CuantoLleva,
  },
  {
    id: 'precio',
    titulo: '¿A cómo la das?',
    ayuda: 'El precio de la forma entera, ya redondeado.',
    // For an existing form the derived price is the stored one, so it cannot tell whether a change
    // was requested; the raw fields can. "tapa" alone asks for the price, "tapa" with quantity 36
    // does not. A new form is asked whenever its price is not above zero.
    aplica: ({ quitar, cantidad, precio: escrito }, { existente, precio }) =>
      !quitar && (existente ? !escrito && !cantidad : precio <= 0),
    completo: (_, { precio }) => precio > 0,
    Campo: AComoLaDas,
  },
];
