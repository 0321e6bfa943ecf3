/*
 * Takes the person from choosing what to count to the form for one product or the list for
 * several, with the history as a side view of the chooser. One draft holds the choice, the written
 * amounts and the counts started for the chosen products, and both forms write to it. Choosing, or
 * going back to choose, starts that draft anew, while changing the list of several carries the
 * current one forward.
 */
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { ElegirProducto } from '../../../compartido/productos/ElegirProducto.tsx';
import { useMientrasSeVa } from '../../../componentes/comunes/useMientrasSeVa.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { ContarProducto } from './ContarProducto.tsx';
import { ContarProductos } from './ContarProductos.tsx';
import { contar, NADA_CONTADO } from './capturaDeConteo.ts';
import { HistorialDeConteos } from './HistorialDeConteos.tsx';

interface Propiedades {
  open: boolean;
  productoInicial: string | null;
  onClose: () => void;
}

/** Lo que dice el sistema se corrige con lo que de verdad hay en el estante. */
export function PesarOContar({ open, productoInicial, onClose }: Propiedades) {
  const { cuantosConteos, ...tienda } = useStore((t) => ({
    getProducto: t.getProducto,
    verExistencia: t.verExistencia,
    cuantosConteos: t.conteos.length,
  }));
  // Without an initial product the key is still a non-empty string, so the capture is open; it is
  // false just when the window is closed.
  const [escrito, poner, { hayCaptura, proponer }] = useCaptura(
    open && `producto ${productoInicial}`,
    () => {
      // With an initial product the count starts as the window opens, not at the first keystroke,
      // so what is sold in between can be recognised as movement.
      const elegido = productoInicial ? [productoInicial] : [];
      return {
        ...NADA_CONTADO,
        prodId: productoInicial,
        contados: contar(NADA_CONTADO, elegido, tienda),
      };
    },
    {
      tarea: 'conteo',
      // Opened for one product, it accepts a saved draft of that same product and no other: one
      // for 'f' is refused when opening for 'l'. Opened without a product, any saved draft will
      // do. The 'in' check covers drafts that lack the field.
      sirve: (guardado) => !productoInicial || ('prodId' in guardado && guardado.prodId === productoInicial),
    },
  );
  // Kept apart from the draft, so looking at the history does not alter what was written.
  const [{ enHistorial }, ver] = useCaptura(open, { enHistorial: false });

  const { prodId, ids } = escrito;
  // A product that can no longer be found gives null, which leads back to the chooser.
  const prod = (prodId && tienda.getProducto(prodId)) || null;
  const uno = useMientrasSeVa(prod, open ? prodId : null);
  // Called with a product, with several ids or with nothing. The empty call is how both forms
  // return to the chooser, since it leaves the blank draft without a choice.
  const empezar = (con: { prodId?: IdDe<'producto'>; ids?: readonly string[] }) => {
    const elegidos = con.ids ?? (con.prodId ? [con.prodId] : []);
    // The counts are built from the blank draft, so nothing written for an earlier product is
    // carried over. The choice is spread after the blank values in order to win over them.
    proponer({ ...NADA_CONTADO, ...con, contados: contar(NADA_CONTADO, elegidos, tienda) });
  };

  return (
    <>
      <ElegirProducto
        open={open && !prod && !ids && !enHistorial}
        onClose={onClose}
        title="Pesar o contar"
        sub="Elige lo que vas a contar: escribes lo que de verdad hay y el sistema saca la diferencia."
        footer={
          <Boton tipo="discreto" onClick={() => ver({ enHistorial: true })}>
            Historial de conteos{cuantosConteos > 0 && ` (${cuantosConteos})`}
          </Boton>
        }
        lineas
        onSelect={({ id }) => empezar({ prodId: id })}
        onVarios={(elegidos) => empezar({ ids: elegidos })}
      />
      <HistorialDeConteos
        open={open && !prod && !ids && enHistorial}
        onVolver={() => ver({ enHistorial: false })}
        onClose={onClose}
      />
      {uno && (
        <ContarProducto
          key={uno.vez}
          open={open && prod !== null}
          prod={uno.valor}
          escrito={escrito}
          hayCaptura={hayCaptura}
          poner={poner}
          onOtro={() => empezar({})}
          onClose={onClose}
        />
      )}
      {open && ids && (
        <ContarProductos
          ids={ids}
          setIds={(nuevos) => proponer((antes) => ({ ids: nuevos, contados: contar(antes, nuevos, tienda) }))}
          escrito={escrito}
          hayCaptura={hayCaptura}
          poner={poner}
          onCerrar={onClose}
          onVacia={() => empezar({})}
        />
      )}
    </>
  );
}
