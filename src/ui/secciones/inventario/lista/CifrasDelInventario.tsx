/*
 * Shows four summary figures: stock value at cost, stock value at sale price, products running low
 * and losses from waste. The first three come from sums over the products, which may take a while,
 * so the last finished result stays on screen meanwhile. Losses are added up separately and
 * directly.
 */
import { memo, useMemo, useRef } from 'react';
import { recordarUltima, sumasAlDia } from '../../../../base/alDia.ts';
import { sumarPesos } from '../../../../base/dinero.ts';
import { CIFRA_PENDIENTE, formatearCentavos, formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { ConfigTienda } from '../../../../base/tipos/config.ts';
import { valorDeLoQueHay } from '../../../../reglas/configuracion/margenes.ts';
import { semaforoStock } from '../../../../reglas/existencias/semaforoStock.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useConDescansos } from '../../../compartido/mesa/vistas/useConDescansos.ts';
import { DatoDeResumen } from '../../../componentes/datos/Datos.tsx';
import { IconAlert, IconBox, IconDrop, IconTag } from '../../../componentes/iconos/iconos.ts';

/** Volver al inventario no suma todo otra vez. */
const sumasDe = recordarUltima((fuera: ReadonlySet<string>, umbrales: ConfigTienda['inventario']) =>
  sumasAlDia((p: Producto) => {
    // A product out of sale still adds to both values but counts neither as low nor as sold out.
    // The others have a single level, so none is counted twice. The order of these four numbers
    // must match the destructuring in the component.
    const nivel = fuera.has(p.id) ? null : semaforoStock(p, umbrales).nivel;
    return [
      valorDeLoQueHay(p, 'costo'),
      valorDeLoQueHay(p, 'precio'),
      Number(nivel === 'bajo'),
      Number(nivel === 'agotado'),
    ];
  }),
);

/** Lo que vale la mercancía, lo que se está acabando y lo que se perdió. Teclear en la lista no las vuelve a dibujar. */
export const CifrasDelInventario = memo(() => {
  const { productos, fuera, mermas, umbrales, oculta } = useStore((t) => ({
    productos: t.productos,
    fuera: t.fueraDeVenta,
    mermas: t.mermas,
    umbrales: t.config.inventario,
    oculta: t.oculta,
  }));
  const sumas = useConDescansos(
    useMemo(() => sumasDe(fuera, umbrales)(productos), [fuera, umbrales, productos]),
  )?.datos;
  // Mientras se suma lo que cambió se ve lo de antes.
  const ultimas = useRef(sumas);
  // The ref is replaced only when there is a new result, so an unfinished sum doesn't blank the
  // cards.
  if (sumas) ultimas.current = sumas;
  // The zeros are just for the time before the first result.
  const [costoC = 0, ventaC = 0, bajo = 0, agotado = 0] = ultimas.current ?? [];
  // Keeps those zeros from being read as real figures by showing the pending mark until a first
  // sum exists.
  const cifra = (texto: string) => (ultimas.current ? texto : CIFRA_PENDIENTE);
  // Waste entries with deuda are left out of both the count and the total: three entries, one of
  // them with deuda, show as two records.
  const perdidas = useMemo(() => {
    const deMercancia = mermas.filter(({ deuda }) => !deuda).map(({ perdida }) => perdida);
    return { cuantas: deMercancia.length, total: sumarPesos(deMercancia) };
  }, [mermas]);

  // Cost and losses pass through oculta, while the value at sale price doesn't.
  return (
    <div className="cuatro-datos">
      <DatoDeResumen
        icono={<IconBox />}
        titulo="Valor del inventario"
        valor={cifra(oculta(formatearCentavos(costoC)))}
      >
        Lo que te costó lo que hay
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconTag />}
        tinta={3}
        titulo="A la venta"
        valor={cifra(formatearCentavos(ventaC))}
      >
        Lo que vale a precio al público
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconAlert />}
        tinta={2}
        titulo="Con stock bajo"
        valor={cifra(String(bajo))}
        tono={bajo > 0 ? 'warn' : undefined}
      >
        {cifra(agotado > 0 ? contarCon(agotado, 'agotado') : 'Nada agotado')}
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconDrop />}
        tinta={4}
        titulo="Pérdidas por merma"
        valor={oculta(formatearPesos(perdidas.total))}
        tono={perdidas.total !== 0 && oculta('') === '' ? 'neg' : undefined}
        guia="inv-perdidas"
      >
        {contarCon(perdidas.cuantas, 'registro')}
      </DatoDeResumen>
    </div>
  );
});
