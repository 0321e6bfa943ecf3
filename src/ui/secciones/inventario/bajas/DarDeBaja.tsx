import { claveDia } from '../../../../base/fechas.ts';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { DESTINOS_BAJA } from '../../../../reglas/existencias/bajas.datos.ts';
import { bajaActiva } from '../../../../reglas/existencias/bajas.ts';
import { bajaVacia, leerBaja } from '../../../../reglas/existencias/borradorDeBaja.ts';
import { avisosDeBaja } from '../../../../reglas/existencias/revisarBaja.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { intercambiosPendientes } from '../../../../reglas/proveedores/apartados.ts';
import { pedirNavegacion } from '../../../../state/navegacion/navegacion.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { NotaDeEfecto } from '../../../piezas/controles/Ficha.tsx';
import { OpcionesConNota } from '../../../piezas/controles/OpcionesConNota.tsx';
import { IconCheck } from '../../../piezas/iconos/iconos.ts';
import { Columna, Columnas, Resumen } from '../../../piezas/ventanas/Columnas.tsx';
import { useCaptura } from '../../../piezas/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../piezas/ventanas/VentanaDeCaptura.tsx';
import { useTaparDinero } from '../../../temas/dinero/useTaparDinero.ts';
import { ComoSale } from './ComoSale.tsx';
import './Bajas.css';

interface Propiedades {
  open: boolean;
  prod: Producto;
  /** Vuelve a elegir el producto. */
  onOtro?: () => void;
  onClose: () => void;
}

/** Un producto se deja de vender, o sale algo de lo que ya estaba guardado. */
export function DarDeBaja({ open, prod, onOtro, onClose }: Propiedades) {
  const { registrarBaja, toast, oculta, ...t } = useStore((tienda) => ({
    libre: tienda.stockLibre(prod.id),
    bajas: tienda.bajas,
    proveedores: tienda.proveedores,
    intercambios: tienda.intercambios,
    promociones: tienda.promociones,
    usuario: tienda.usuario,
    registrarBaja: tienda.registrarBaja,
    toast: tienda.toast,
    oculta: tienda.oculta,
  }));
  const tapar = useTaparDinero();
  const hoy = claveDia(new Date());
  const [escrito, poner] = useCaptura(true, () => bajaVacia(hoy, t.usuario.nombre));
  const enSalida = bajaActiva(t.bajas, prod.id) !== null;
  const proveedorId = escrito.proveedorId ?? prod.proveedorId ?? '';
  const proveedor = t.proveedores.find(({ id, eliminado }) => id === proveedorId && !eliminado) ?? null;
  const r = leerBaja(escrito, { prod, libre: t.libre, enSalida, hoy, proveedor });
  const avisos = enSalida
    ? []
    : avisosDeBaja({ prod, pendientes: intercambiosPendientes(t.intercambios), promociones: t.promociones });

  const guardar = () => {
    const hecho = registrarBaja({
      items: [{ prod, salida: r.salida }],
      destino: r.destino ?? 'queda',
      proveedor,
      ventana: enSalida ? 'Darle salida' : 'Dar de baja',
      reserva: r.reserva,
    });
    if (!hecho) return;
    if (hecho.devolucionId) toast('Quedó pendiente en Proveedores hasta que te responda.');
    else if (r.reserva !== null)
      toast(`${prod.nombre} se sigue vendiendo hasta agotarse. Te aviso cuando se acabe.`);
    else toast(enSalida ? 'Salida registrada.' : `${prod.nombre} se dio de baja.`);
    onClose();
    if (hecho.devolucionId) {
      const { devolucionId } = hecho;
      pedirNavegacion({ modulo: 'abastecimiento', vista: 'proveedores', devolucionId });
    }
  };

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
