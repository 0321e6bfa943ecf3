import { memo, useMemo } from 'react';
import { sumasAlDia } from '../../../../base/alDia.ts';
import { aPesos, sumarEnCentavos } from '../../../../base/dinero.ts';
import { formatearCentavos, formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { valorDeLoQueHay } from '../../../../reglas/configuracion/margenes.ts';
import { idsDadosDeBaja } from '../../../../reglas/existencias/bajas.ts';
import { semaforoStock } from '../../../../reglas/existencias/semaforoStock.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { DatoDeResumen } from '../../../piezas/datos/Datos.tsx';
import { IconAlert, IconBox, IconDrop, IconTag } from '../../../piezas/iconos/iconos.ts';

/** Lo que vale la mercancía, lo que se está acabando y lo que se perdió. Teclear en la lista no las vuelve a dibujar. */
export const CifrasDelInventario = memo(() => {
  const { productos, bajas, mermas, umbrales, oculta } = useStore((t) => ({
    productos: t.productos,
    bajas: t.bajas,
    mermas: t.mermas,
    umbrales: t.config.inventario,
    oculta: t.oculta,
  }));
  const sumar = useMemo(() => {
    const deBaja = idsDadosDeBaja(bajas);
    return sumasAlDia((p: Producto) => {
      const nivel = deBaja.has(p.id) ? null : semaforoStock(p, umbrales).nivel;
      return [
        valorDeLoQueHay(p, 'costo'),
        valorDeLoQueHay(p, 'precio'),
        Number(nivel === 'bajo'),
        Number(nivel === 'agotado'),
      ];
    });
  }, [bajas, umbrales]);
  const [costoC = 0, ventaC = 0, bajo = 0, agotado = 0] = sumar(productos);
  const perdidas = useMemo(() => {
    const deMercancia = mermas.filter(({ deuda }) => !deuda).map(({ perdida }) => perdida);
    return { cuantas: deMercancia.length, total: aPesos(sumarEnCentavos(deMercancia)) };
  }, [mermas]);

  return (
    <div className="cuatro-datos">
      <DatoDeResumen
        icono={<IconBox />}
        titulo="Valor del inventario"
        valor={oculta(formatearCentavos(costoC))}
      >
        Lo que te costó lo que hay
      </DatoDeResumen>
      <DatoDeResumen icono={<IconTag />} tinta={2} titulo="A la venta" valor={formatearCentavos(ventaC)}>
        Lo que vale a precio al público
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconAlert />}
        tinta={3}
        titulo="Con stock bajo"
        valor={String(bajo)}
        tono={bajo > 0 ? 'warn' : undefined}
      >
        {agotado > 0 ? contarCon(agotado, 'agotado') : 'Nada agotado'}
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
