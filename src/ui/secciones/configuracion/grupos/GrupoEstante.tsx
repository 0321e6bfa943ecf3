/*
 * Draws the two stock thresholds and the days of cover, and previews in the help panels what the
 * draft numbers would do to the real products. GrupoEstante turns the draft into numbers once and
 * hands them to two helpers: one counts the products at each level, the other works out a sample
 * order. Both read the store and call the shared stock and reorder rules, so the arithmetic is not
 * repeated here. Edits leave only through set.
 */
import { useMemo } from 'react';
import type { ConfigTienda } from '../../../../base/tipos/config.ts';
import { numeroO } from '../../../../reglas/configuracion/borrador.ts';
import { type NivelDeStock, semaforoStock } from '../../../../reglas/existencias/semaforoStock.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import {
  renglonReorden,
  ritmosDeVenta,
  textoCantidadReorden,
} from '../../../../reglas/proveedores/reorden.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { CampoCifra } from '../CampoCifra.tsx';
import type { PropiedadesDeApartado } from './tipos.ts';

/**
 * No colour is chosen here: tono goes out as data-tono for the stylesheet to match.
 */
const Punto = ({ tono }: { tono: 'mal' | 'pendiente' }) => <i className="cfg-punto-cifra" data-tono={tono} />;

/** De qué color se pinta cada producto y cuánto se propone pedir. */
export function GrupoEstante({ b: { inventario }, set, guardado }: PropiedadesDeApartado) {
  // A draft value may be text still being typed, so the saved one goes along as the fallback. The
  // fields below show the raw draft instead, which keeps the typing from being rewritten.
  const leer = (campo: keyof ConfigTienda['inventario']) =>
    numeroO(inventario[campo], guardado.inventario[campo]);
  const rojo = leer('rojo');
  // The setting is called amarillo in the config and ámbar on screen; the rule calls below map it
  // back. The warning on its field uses a strict comparison: with rojo at 5, an ambar of 4
  // triggers it and an ambar of 5 does not.
  const ambar = leer('amarillo');
  const dias = leer('diasCobertura');
  return (
    <GrupoDeAjustes
      titulo="El estante"
      ayuda={
        <>
          El semáforo de Inventario y cuánto se pide al resurtir. No mueve existencias: solo decide de qué
          color se pinta cada producto y qué cantidad propone Abastecimiento.
          <ComoEstaElEstante rojo={rojo} ambar={ambar} />
        </>
      }
    >
      <FilaDeAjuste
        titulo="Rojo: quedan estas o menos"
        sub="El punto rojo de la lista y el aviso de «se están acabando»"
        ayuda="Por debajo de esta cantidad, el producto se pinta en rojo en Inventario y entra en la lista de lo que hay que resurtir."
      >
        <CampoCifra
          etiqueta="Rojo: quedan estas o menos"
          value={inventario.rojo}
          onChange={(texto) => set('inventario', 'rojo', texto)}
          min={0}
          sufijo="pzas"
          marca={<Punto tono="mal" />}
        />
      </FilaDeAjuste>
      <FilaDeAjuste
        titulo="Ámbar: hasta esta cantidad"
        sub="De aquí para arriba, el producto está bien surtido"
        aviso={
          ambar < rojo &&
          'Está por debajo del rojo: al guardar se subirá al valor del rojo, porque debajo de él el tramo ámbar no existiría.'
        }
        ayuda={`El tramo intermedio, el de «va bajando». Tiene que quedar por encima del rojo: con el rojo en ${rojo} y el ámbar en ${ambar} un producto podría salir de los dos colores a la vez, así que al guardar se corrige solo.`}
      >
        <CampoCifra
          etiqueta="Ámbar: hasta esta cantidad"
          value={inventario.amarillo}
          onChange={(texto) => set('inventario', 'amarillo', texto)}
          min={0}
          sufijo="pzas"
          marca={<Punto tono="pendiente" />}
        />
      </FilaDeAjuste>
      <FilaDeAjuste
        titulo="Para cuántos días quieres tener mercancía"
        sub="De aquí sale cuánto pedir de cada producto"
        ayuda={
          <>
            Lo que se vende al día por estos días, menos lo que queda. Un producto recién dado de alta todavía
            no sabe cuánto se vende: mientras tanto se sigue pidiendo contra su mínimo.
            <EjemploDePedido inventario={{ rojo, amarillo: ambar, diasCobertura: dias }} />
          </>
        }
      >
        <CampoCifra
          etiqueta="Para cuántos días quieres tener mercancía"
          value={inventario.diasCobertura}
          onChange={(texto) => set('inventario', 'diasCobertura', texto)}
          min={1}
          max={90}
          sufijo="días"
        />
      </FilaDeAjuste>
    </GrupoDeAjustes>
  );
}

function ComoEstaElEstante({ rojo, ambar }: { rojo: number; ambar: number }) {
  const productos = useStore((t) => t.productosEnVenta);
  // The thresholds arrive as plain numbers, so the dependency check compares them by value and the
  // products are recounted only when the list or a threshold changes.
  const hay = useMemo(() => {
    // Each level has to start at 0, because the loop increments in place and a missing key would
    // turn into NaN. The Record type makes the compiler ask for an entry when a level is added.
    const cuentas: Record<NivelDeStock, number> = { agotado: 0, bajo: 0, moderado: 0, bueno: 0 };
    for (const producto of productos) cuentas[semaforoStock(producto, { rojo, amarillo: ambar }).nivel]++;
    return cuentas;
  }, [productos, rojo, ambar]);
  // One product agotado or bajo is enough for the warning tone; moderado alone leaves it neutral.
  // Stocks of 0, 0 and 40, as in the test, give two agotados and one bueno, hence a warning.
  return (
    <NotaDeEfecto tono={hay.bajo + hay.agotado > 0 ? 'warn' : undefined}>
      De {productos.length === 1 ? 'tu producto' : `tus ${productos.length} productos`}:{' '}
      <strong>{hay.agotado}</strong> {hay.agotado === 1 ? 'agotado' : 'agotados'}, <strong>{hay.bajo}</strong>{' '}
      en rojo, <strong>{hay.moderado}</strong> en ámbar y <strong>{hay.bueno}</strong> bien{' '}
      {hay.bueno === 1 ? 'surtido' : 'surtidos'}.
    </NotaDeEfecto>
  );
}

function EjemploDePedido({ inventario }: { inventario: ConfigTienda['inventario'] }) {
  const { reorden, resumenes } = useStore((t) => ({ reorden: t.reorden, resumenes: t.resumenes }));
  // Picks the product that sells fastest from the reorder list. A missing rate counts as 0 and the
  // comparison is strict, so products without sales can't win and null is left when none has a
  // rate above 0. On a tie the earlier one stays.
  const ejemplo = reorden.reduce<(typeof reorden)[number] | null>(
    (mas, p) => ((p.ventaDiaria ?? 0) > (mas?.ventaDiaria ?? 0) ? p : mas),
    null,
  );
  if (!ejemplo)
    return (
      <NotaDeEfecto>
        Ahora mismo no hay nada bajo mínimo con historial de venta, así que no hay ejemplo que enseñar.
      </NotaDeEfecto>
    );
  // The default for ventaDiaria only satisfies the type: a product chosen above has a rate greater
  // than 0.
  const { id, nombre, stock, ventaDiaria = 0 } = ejemplo;
  const dias = inventario.diasCobertura;
  // The order amount is worked out from this pace, taken from the daily summaries for this single
  // id, while ventaDiaria is only printed. An id with no entry counts as 0. Because inventario
  // holds the draft numbers, the amount follows the days as they are typed.
  const ritmo = ritmosDeVenta(resumenes, new Date(), new Set([id])).get(id) ?? 0;
  return (
    <NotaDeEfecto>
      Ejemplo con lo que tienes: <strong>{nombre}</strong> vende {cantidadDeProducto(ventaDiaria, ejemplo)} al
      día y te quedan {cantidadDeProducto(stock, ejemplo)}, así que Abastecimiento pediría{' '}
      <strong>{textoCantidadReorden(renglonReorden(ejemplo, ritmo, inventario))}</strong> para aguantar {dias}{' '}
      {dias === 1 ? 'día' : 'días'}.
    </NotaDeEfecto>
  );
}
