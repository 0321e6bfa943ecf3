/*
 * Takes one product off sale, or records an exit for one that already has an active withdrawal.
 * Stock and withdrawals come from the store and the draft from useFormularioDeBaja; leerBaja joins
 * them on each render into `r`, which feeds the summary, the missing-data text, the effects and
 * the saved record. The first column picks the destination and ComoSale asks for the rest. Saving
 * hands the result to `registrar`, which closes the window only if the store accepts it.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { DESTINOS_BAJA } from '../../../../reglas/existencias/bajas.datos.ts';
import { bajaActiva } from '../../../../reglas/existencias/bajas.ts';
import { leerBaja } from '../../../../reglas/existencias/borradorDeBaja.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useTaparDinero } from '../../../compartido/dinero/useTaparDinero.ts';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { OpcionesConNota } from '../../../componentes/controles/OpcionesConNota.tsx';
import { IconCheck } from '../../../componentes/iconos/iconos.ts';
import { Columna, Columnas, Resumen } from '../../../componentes/ventanas/Columnas.tsx';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { ComoSale } from './ComoSale.tsx';
import { useFormularioDeBaja } from './useFormularioDeBaja.ts';
import './Bajas.css';

interface Propiedades {
  /**
   * Can be false while the component is still mounted, since VentanaDeBajas may go on drawing it
   * after the product is deselected. The hooks and leerBaja run then as well, so `prod` must still
   * be a real product.
   */
  open: boolean;
  prod: Producto;
  /** Vuelve a elegir el producto. */
  onOtro?: () => void;
  onClose: () => void;
}

/** Un producto se deja de vender, o sale algo de lo que ya estaba guardado. */
export function DarDeBaja({ open, prod, onOtro, onClose }: Propiedades) {
  // `stockLibre` is read for this product inside the selector, so the figure belongs to the
  // current store and not to the moment the window opened.
  const { libre, bajas, oculta } = useStore((tienda) => ({
    libre: tienda.stockLibre(prod.id),
    bajas: tienda.bajas,
    oculta: tienda.oculta,
  }));
  const tapar = useTaparDinero();
  const formulario = useFormularioDeBaja(open, prod.proveedorId ?? '');
  const { hoy, escrito, poner, proveedorId, proveedor } = formulario;
  // An active withdrawal turns the window into its exit mode: title, verb and messages change, the
  // "queda" option is filtered out because the product is already in that situation, and the
  // warnings are dropped.
  const enSalida = bajaActiva(bajas, prod.id) !== null;
  const r = leerBaja(escrito, { prod, libre, enSalida, hoy, proveedor });
  const avisos = enSalida ? [] : formulario.avisosDe(prod);

  // Saves what leerBaja worked out, not the raw text. If there is no destination the record goes
  // in as "queda", the one that takes nothing out.
  const guardar = () =>
    formulario.registrar(
      {
        items: [{ prod, salida: r.salida }],
        destino: r.destino ?? 'queda',
        ventana: enSalida ? 'Darle salida' : 'Dar de baja',
        reserva: r.reserva,
      },
      {
        // The order of the cases matters: a pending return is announced before anything else, then
        // a product that goes on selling, and only then the plain messages.
        dicho: (conProveedor) => {
          if (conProveedor) return 'Quedó pendiente en Proveedores hasta que te responda.';
          // The comparison is with null and not by truthiness, so a reserve of 0 still counts as
          // selling until it runs out.
          if (r.reserva !== null)
            return `${prod.nombre} se sigue vendiendo hasta agotarse. Te aviso cuando se acabe.`;
          return enSalida ? 'Salida registrada.' : `${prod.nombre} se dio de baja.`;
        },
        cerrar: onClose,
      },
    );

  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      amplio
      title={enSalida ? `Darle salida a ${prod.nombre}` : `Dar de baja ${prod.nombre}`}
      sub={
        enSalida
          ? 'Registra lo que de verdad salió. Lo demás sigue en tu bodega.'
          : 'Deja de venderse. No se borra nada: sus ventas, sus compras y sus movimientos se conservan.'
      }
      verbo={enSalida ? 'Registrar salida' : 'Dar de baja'}
      icono={IconCheck}
      alGuardar={guardar}
      cancelar={onOtro ? 'Otro producto' : null}
      alCancelar={onOtro}
      falta={r.problema}
      sePierde={formulario.hayCaptura && 'Lo que escribiste de esta salida se pierde.'}
      efectos={r.textos.map(tapar)}
    >
      <Columnas>
        <Columna paso={1} hecho={r.destino !== null || r.hay <= 0} titulo="Lo que hay y qué pasa con ello">
          <Resumen
            renglones={[
              { nombre: 'En inventario', valor: cantidadDeProducto(r.hay, prod) },
              ...(r.apartado > 0
                ? [
                    {
                      nombre: 'Apartado en un ticket',
                      valor: cantidadDeProducto(r.apartado, prod),
                      tono: 'warn' as const,
                    },
                  ]
                : []),
              ...(r.hay > 0
                ? [{ nombre: 'Vale, a lo que te costó', valor: oculta(formatearPesos(r.valor)) }]
                : []),
            ]}
          />
          {avisos.map((aviso) => (
            <NotaDeEfecto key={aviso} tono="warn">
              {aviso}
            </NotaDeEfecto>
          ))}
          {r.hay > 0 ? (
            <div data-pregunta="">
              <OpcionesConNota
                autoFocus
                nombre="Qué pasa con lo que queda"
                claseDeOpcion="ap-forma"
                opciones={DESTINOS_BAJA.filter(({ id }) => !enSalida || id !== 'queda')}
                elegida={r.destino}
                alElegir={(destino) => poner({ destino })}
              />
            </div>
          ) : (
            <p className="baja-nota">No queda existencia: solo deja de ofrecerse y de reabastecerse.</p>
          )}
        </Columna>
        <ComoSale escrito={escrito} poner={poner} r={r} proveedorId={proveedorId} hoy={hoy} />
      </Columnas>
    </VentanaDeCaptura>
  );
}
