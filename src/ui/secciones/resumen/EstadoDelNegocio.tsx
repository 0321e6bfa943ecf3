import { formatearPesos } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { CifrasDelResumen } from '../../../reglas/cifras/resumen.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { IconBook, IconBox, IconDrop, IconFile, IconList, IconTruck } from '../../piezas/iconos/iconos.ts';
import { FilaDeResumen, GrupoDelResumen, TarjetaResumen } from './piezas.tsx';

/** Quién debe, a quién se le debe, qué hay y qué se fue. */
export function EstadoDelNegocio({ cifras }: { cifras: CifrasDelResumen }) {
  const discreto = useStore((t) => t.discreto);
  const { deudores, porPagar, inventario, agotados, porResurtir, pedidos, mermasDelMes, gastosDelMes } =
    cifras;
  return (
    <TarjetaResumen titulo="Estado de tu negocio" className="res-libro">
      <GrupoDelResumen id="res-g-cuentas" titulo="Cuentas">
        <FilaDeResumen
          icono={IconBook}
          titulo="Te deben (fiado)"
          nota={
            deudores.cuantas > 0
              ? `${contarCon(deudores.cuantas, 'cliente')} con saldo`
              : 'Nadie te debe nada.'
          }
          cifra={formatearPesos(deudores.total)}
          tono={deudores.total > 0 && 'warn'}
          destino={{ modulo: 'fiado' }}
          boton="Ver fiado"
        />
        <FilaDeResumen
          icono={IconTruck}
          titulo="Debes a proveedores"
          nota={
            porPagar.cuantas > 0
              ? `${contarCon(porPagar.cuantas, 'proveedor')} por pagar`
              : 'Estás al corriente con todos.'
          }
          cifra={formatearPesos(porPagar.total)}
          tono={porPagar.total > 0 && 'warn'}
          destino={{ modulo: 'abastecimiento', vista: 'proveedores' }}
          boton="Ver proveedores"
        />
      </GrupoDelResumen>
      <GrupoDelResumen id="res-g-estante" titulo="Tu estante">
        <FilaDeResumen
          icono={IconBox}
          titulo="Tu inventario"
          nota={
            agotados > 0
              ? contarCon(agotados, 'producto agotado', 'productos agotados')
              : 'Ningún producto agotado.'
          }
          cifra={formatearPesos(inventario)}
          tapado={discreto}
          destino={{ modulo: 'inventario' }}
          boton="Ver inventario"
        />
        <FilaDeResumen
          icono={IconList}
          titulo="Por resurtir"
          nota={
            porResurtir.cuantas > 0
              ? `Empezando por ${porResurtir.primero || 'lo más urgente'}`
              : 'Todo el estante alcanza por ahora.'
          }
          cifra={String(porResurtir.cuantas)}
          tono={porResurtir.cuantas > 0 && 'warn'}
          destino={{ modulo: 'abastecimiento', vista: 'surtir' }}
          boton="Ver qué surtir"
        />
        <FilaDeResumen
          icono={IconList}
          titulo="Lo que te pidieron"
          nota={
            pedidos.cuantas > 0
              ? `Lo más pedido: ${pedidos.primero || '—'}`
              : 'Nadie ha pedido algo que no tuvieras.'
          }
          cifra={String(pedidos.cuantas)}
          destino={{ modulo: 'abastecimiento', vista: 'pidieron' }}
          boton="Ver pedidos"
        />
      </GrupoDelResumen>
      <GrupoDelResumen id="res-g-mes" titulo="Este mes">
        <FilaDeResumen
          icono={IconDrop}
          titulo="Mermas del mes"
          nota={
            mermasDelMes.cuantas > 0
              ? `${contarCon(mermasDelMes.cuantas, 'registro')} este mes`
              : 'Nada perdido este mes.'
          }
          cifra={formatearPesos(mermasDelMes.total)}
          tono={mermasDelMes.total > 0 && 'neg'}
          tapado={discreto}
          destino={{ modulo: 'inventario' }}
          boton="Ver inventario"
        />
        <FilaDeResumen
          icono={IconFile}
          titulo="Gastos del mes"
          nota="Renta, luz, sueldos y lo demás que no es mercancía."
          cifra={formatearPesos(gastosDelMes.total)}
          destino={{ modulo: 'flujo-caja', vista: 'gastos' }}
          boton="Ver gastos"
        />
      </GrupoDelResumen>
    </TarjetaResumen>
  );
}
