/*
 * Decides which notices the shop shows on its own and hands them to AvisosAlPie. The cart and the
 * charge in progress act as a gate: the sold-out notice and the key reminder stay out of sight
 * while there is either, and useLentitud receives both. The recovery note does not depend on them.
 */
import { useMemo, useState } from 'react';
import { bajasAgotadasSinAviso, textoDeBajaAgotada } from '../../reglas/existencias/bajas.ts';
import { unidadBaseProducto } from '../../reglas/productos/unidades.ts';
import { pedirNavegacion } from '../../state/navegacion/navegacion.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import { recuperacionDeFalla } from '../../state/recuperacion/registro.ts';
import { AvisoDeAgotado, AvisoLentitud, AvisosAlPie, NotaDeRecuperacion } from './AvisosAlPie.tsx';
import { RecordatorioLlave } from './computadoras/RecordatorioLlave.tsx';
import { useAvisoDeLecturas } from './useAvisoDeLecturas.ts';
import { useLentitud } from './useLentitud.ts';
import { useSeguirImportacion } from './useSeguirImportacion.ts';

// Dura lo que la página, aunque la tienda se monte de nuevo.
let recuperacionLeida = !recuperacionDeFalla?.desdeVentana;

/** Lo que la tienda dice por su cuenta, cuando no hay un cliente esperando. */
export function AvisosDeLaTienda() {
  useAvisoDeLecturas();
  useSeguirImportacion();
  const { carrito, cobroEnCurso } = useStore((t) => ({ carrito: t.carrito, cobroEnCurso: t.cobroEnCurso }));
  const lentitud = useLentitud(carrito, cobroEnCurso, () =>
    pedirNavegacion({ modulo: 'configuracion', vista: 'rendimiento' }),
  );
  // The state redraws without the note; the module variable remembers the answer if this component
  // mounts again. That is why entendido sets both.
  const [leida, setLeida] = useState(recuperacionLeida);
  const entendido = () => {
    recuperacionLeida = true;
    setLeida(true);
  };

  // Agotado unmounts during a sale, whereas RecordatorioLlave is only hidden, so it keeps its
  // state.
  return (
    <AvisosAlPie>
      {carrito.length === 0 && !cobroEnCurso && <Agotado />}
      <div hidden={carrito.length > 0 || cobroEnCurso}>
        <RecordatorioLlave />
      </div>
      <AvisoLentitud {...lentitud} />
      {!leida && <NotaDeRecuperacion entendido={entendido} />}
    </AvisosAlPie>
  );
}

/**
 * Shows one sold-out item at a time, the first that bajasAgotadasSinAviso returns, and only to the
 * owner. Either button marks it as notified, so that the next one can take its place.
 */
function Agotado() {
  const { esDueno, bajas, getProducto, marcarBajaAvisada } = useStore((t) => ({
    esDueno: t.esDueno,
    bajas: t.bajas,
    getProducto: t.getProducto,
    marcarBajaAvisada: t.marcarBajaAvisada,
  }));
  const agotada = useMemo(
    () => bajasAgotadasSinAviso(bajas, (id) => getProducto(id)?.stock)[0],
    [bajas, getProducto],
  );
  if (!esDueno || !agotada) return null;
  const { doc, guardado } = agotada;
  // If the product can't be found, the unit comes from the copy in doc.foto.
  const base = unidadBaseProducto(getProducto(doc.productoId) ?? doc.foto);
  return (
    <AvisoDeAgotado
      productoId={doc.productoId}
      nombre={doc.nombre}
      texto={textoDeBajaAgotada({ guardado, base })}
      irAlAlmacen={() => {
        marcarBajaAvisada(doc);
        pedirNavegacion({ modulo: 'inventario', accion: 'almacen' });
      }}
      entendido={() => marcarBajaAvisada(doc)}
    />
  );
}
