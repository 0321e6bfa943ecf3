/*
 * Captures how much of a product goes back to a supplier and sets that amount apart through the
 * store. The typed text, unit and supplier live in one capture state; on each render the quantity,
 * the supplier's latest purchase, the value and the blocking problem are derived again from that
 * state and the store. Those results feed both the editing column and the summary column. Nothing
 * reaches the store until the window's save action runs, which then closes the window and asks for
 * navigation to the supplier view.
 */
import { redondearCantidad } from '../../../base/dinero.ts';
import { escribirCantidad, formatearPesos } from '../../../base/formatos.ts';
import type { Cantidad } from '../../../base/tipos/comunes.ts';
import { mermaVacia } from '../../../reglas/existencias/borradorDeMerma.ts';
import { calcularCantidadMerma } from '../../../reglas/existencias/mermas.ts';
import { unidadesParaMerma } from '../../../reglas/existencias/unidadesDeMerma.ts';
import { cantidadDeProducto } from '../../../reglas/productos/unidades.ts';
import {
  armarIntercambio,
  problemaDeApartado,
  ultimaCompraDe,
  valorDeApartado,
} from '../../../reglas/proveedores/apartados.ts';
import { pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { IconTruck } from '../../componentes/iconos/iconos.ts';
import { Columna, Columnas, Resumen } from '../../componentes/ventanas/Columnas.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import type { PropiedadesDeUno } from '../productos/ElegirProducto.tsx';
import { SelectorDeProveedor } from '../productos/SelectorDeProveedor.tsx';
import { textoDeLoQueHay, textoDeMerma, UnidadesDeMerma } from './UnidadesDeMerma.tsx';

/** Sale del estante sin ser merma y espera a que venga el proveedor. */
export function ApartarParaIntercambio({
  open,
  prod,
  cantidadInicial,
  onOtro,
  onClose,
}: PropiedadesDeUno & { cantidadInicial: Cantidad }) {
  const { libre, proveedores, recepciones, apartar, oculta } = useStore((t) => ({
    libre: t.stockLibre(prod.id),
    proveedores: t.proveedores,
    recepciones: t.recepciones,
    apartar: t.apartarParaIntercambio,
    oculta: t.oculta,
  }));
  // A starting amount above zero is entered in the 'base' unit; with zero the spread adds nothing
  // and the fields of mermaVacia stay as they are. proveedorId comes last, so the product's own
  // supplier wins over whatever the empty draft holds.
  const [c, poner, { hayCaptura }] = useCaptura(open, () => ({
    ...mermaVacia(),
    ...(cantidadInicial > 0 && { unidadId: 'base', texto: escribirCantidad(cantidadInicial) }),
    proveedorId: prod.proveedorId ?? '',
  }));

  const lista = unidadesParaMerma(prod);
  const calculo = calcularCantidadMerma({ ...c, prod, libre, lista });
  const { cantidad, aprox, topada } = calculo;
  // An empty or unknown id becomes null, which the calls below take as "no supplier chosen yet".
  const proveedor = proveedores.find(({ id }) => id === c.proveedorId) ?? null;
  const compra = ultimaCompraDe(recepciones, prod.id, proveedor?.id);
  // This exchange is built just to price it, so the blank id and the zero time are placeholders
  // that are not saved.
  const valor = valorDeApartado(armarIntercambio({ id: '', prod, cantidad, proveedor, compra, ahora: 0 }));
  const falta = problemaDeApartado({ calculo, texto: c.texto, libre, proveedor });

  // The summary starts from prod.stock, while the amount is calculated against libre, so the two
  // figures can differ for the same product.
  const hay = cantidadDeProducto(prod.stock, prod);
  // With no amount yet, the results show a dash; an approximate amount marks them with ≈. The
  // "Después" figure is rounded before formatting because a subtraction such as 1.2 - 1 leaves
  // 0.19999999999999996.
  const siHay = (texto: string) => (cantidad > 0 ? `${aprox ? '≈ ' : ''}${texto}` : '—');
  const guardar = () => {
    // Without a supplier, compra is sent as null even if ultimaCompraDe found a purchase.
    const intercambioId = apartar({ prod, cantidad, proveedor, compra: proveedor && compra });
    // A falsy id means nothing was set apart: the window stays open with what was typed, and no
    // navigation is requested.
    if (!intercambioId) return;
    onClose();
    pedirNavegacion({ modulo: 'abastecimiento', vista: 'proveedores', intercambioId });
  };

  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title={`Intercambio de ${prod.nombre}`}
      sub={textoDeLoQueHay(prod, calculo.apartado)}
      verbo={
        cantidad > 0 ? `Apartar para intercambio · ${textoDeMerma(calculo)}` : 'Apartar para intercambio'
      }
      icono={IconTruck}
      alGuardar={guardar}
      cancelar="Otro producto"
      alCancelar={onOtro}
      falta={falta}
      sePierde={hayCaptura && 'Lo que escribiste de este intercambio se pierde.'}
    >
      <Columnas>
        <Columna titulo="¿Cuánto vas a regresar?">
          <UnidadesDeMerma prod={prod} c={c} poner={poner} calculo={calculo} lista={lista} libre={libre} />
          <SelectorDeProveedor
            label="¿Qué proveedor te lo cambia?"
            valor={proveedor?.id ?? ''}
            onChange={(proveedorId) => poner({ proveedorId })}
          />
        </Columna>
        <Columna titulo="Así queda">
          <Resumen
            renglones={[
              { nombre: 'Ahora', valor: hay },
              { nombre: 'Se aparta', valor: textoDeMerma(calculo) },
              {
                nombre: 'Después',
                valor: siHay(cantidadDeProducto(redondearCantidad(prod.stock - cantidad), prod)),
              },
            ]}
            total={{ nombre: 'Vale al costo', valor: siHay(oculta(formatearPesos(valor))) }}
          />
          {topada && (
            <NotaDeEfecto tono="warn">
              Tarvi calculaba que solo quedaban {cantidadDeProducto(libre, prod)}: se aparta eso.
            </NotaDeEfecto>
          )}
          <NotaDeEfecto tono="ok">
            No es merma: se aparta de la existencia y queda pendiente en Proveedores hasta que hagas el
            cambio.
          </NotaDeEfecto>
        </Columna>
      </Columnas>
    </VentanaDeCaptura>
  );
}
