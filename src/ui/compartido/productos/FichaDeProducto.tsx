/*
 * Opens a window on how one product has sold, what it leaves and what to do about it, all drawn
 * from a single statistics object that the store works out for productoId. A null id means closed,
 * though the last statistics stay on screen while the window leaves. The chips, the table and the
 * figures receive that same object by spread. In the table and the figures, cost and profit pass
 * through the store's oculta before being written, while income and sale price do not.
 */
import { useMemo } from 'react';
import { aCentavos, aPesos } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { cantidadDeProducto, unidadBaseProducto, unidadCorta } from '../../../reglas/productos/unidades.ts';
import type { Demanda, EstadisticasProducto } from '../../../reglas/ventas/estadisticasProducto.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Ficha, type TonoDeFicha } from '../../componentes/controles/Ficha.tsx';
import { CifrasDeCuenta } from '../../componentes/datos/CifrasDeCuenta.tsx';
import { Rotulo } from '../../componentes/dinero/Cifra.tsx';
import { IconAlert, IconChart, IconCheck } from '../../componentes/iconos/iconos.ts';
import { Tabla } from '../../componentes/listas/Tabla.tsx';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import { tonoDeGanancia } from '../dinero/tonoDeGanancia.ts';
import './FichaDeProducto.css';

/**
 * Being a Record, it stops compiling if a demand level is added without its text and tone. The
 * text is continued with the category name when drawn.
 */
const DEMANDA: Record<Demanda, { texto: string; tono: TonoDeFicha }> = {
  alta: { texto: 'Se vende mucho', tono: 'ok' },
  media: { texto: 'Se vende parejo', tono: 'info' },
  baja: { texto: 'Se vende poco', tono: 'warn' },
};

interface Propiedades {
  productoId: IdDe<'producto'> | null;
  onClose: () => void;
}

/** Cómo se ha vendido un producto, cuánto deja y qué conviene hacer con él. */
export function FichaDeProducto({ productoId, onClose }: Propiedades) {
  const { estadisticasProducto, nombreCategoria } = useStore((t) => ({
    estadisticasProducto: t.estadisticasProducto,
    nombreCategoria: t.nombreCategoria,
  }));
  // The store's function is a dependency along with the id, so the statistics are worked out again
  // when either changes and reused on other redraws.
  const actuales = useMemo(
    () => (productoId === null ? null : estadisticasProducto(productoId)),
    [estadisticasProducto, productoId],
  );
  // actuales turns null as soon as the id does, and that closes the window; the content reads
  // mostradas so it does not go blank meanwhile. The early return has to stay below the hooks,
  // which must run on every draw.
  const mostradas = useMientrasSeVa(actuales, productoId)?.valor;
  if (!mostradas) return null;
  const { nombre, categoria, sub, codigo } = mostradas.producto;
  const deCategoria = nombreCategoria(categoria);
  // Empty pieces are filtered out before joining, so a product with no subcategory or code reads
  // 'Lácteos · sin código', with no loose separator.
  return (
    <Modal
      open={actuales !== null}
      onClose={onClose}
      wide
      glass
      title={nombre}
      sub={[deCategoria, sub, codigo || 'sin código'].filter(Boolean).join(' · ')}
      footer={<Boton onClick={onClose}>Cerrar</Boton>}
    >
      <EnSuCategoria {...mostradas} categoria={deCategoria} />
      <Vendido {...mostradas} />
      <Cifras {...mostradas} />
      <section>
        <h4>Sugerencias</h4>
        <ul className="reco">
          {mostradas.recomendaciones.map((consejo) => {
            const cuidado = PIDE_CUIDADO.test(consejo);
            // The text is also the key, so two recommendations must not be identical. Undefined
            // removes the attribute, whereas false would be written as "false" and still match a
            // selector that only looks for its presence.
            return (
              <li key={consejo} data-cuidado={cuidado || undefined}>
                {cuidado ? <IconAlert size={18} /> : <IconCheck size={18} />}
                {consejo}
              </li>
            );
          })}
        </ul>
      </section>
    </Modal>
  );
}

/**
 * Warnings are recognised by their wording: 'Ojo' only at the start, the other two anywhere, with
 * capitals as written. Rewording a recommendation can therefore change its icon.
 */
const PIDE_CUIDADO = /^Ojo|Margen bajo|detenidos/;

function EnSuCategoria(datos: EstadisticasProducto & { categoria: string }) {
  const { producto, demanda, puesto, deCuantos, categoria } = datos;
  const { texto, tono } = DEMANDA[demanda];
  // A puesto of 0 means there is no place to show, so that chip is left out.
  return (
    <div className="ficha-chips">
      <Ficha grande tono={tono}>
        <IconChart size={14} />
        {texto} para {categoria.toLowerCase()}
      </Ficha>
      {puesto > 0 && (
        <Ficha grande>
          Lugar {puesto} de {deCuantos} en su categoría
        </Ficha>
      )}
      <Ficha grande>Quedan {cantidadDeProducto(producto.stock, producto)}</Ficha>
    </div>
  );
}

function Vendido({ producto, hoy, semana, mes }: EstadisticasProducto) {
  const { oculta, discreto } = useStore((t) => ({ oculta: t.oculta, discreto: t.discreto }));
  // The label doubles as the row key, so the three must stay different.
  const filas = [
    { periodo: 'Hoy', ...hoy },
    { periodo: 'Últimos 7 días', ...semana },
    { periodo: 'Últimos 30 días', ...mes },
  ];
  return (
    <Tabla
      nombre="Lo que se ha vendido"
      tamano="media"
      filas={filas}
      clave={({ periodo }) => periodo}
      columnas={[
        { titulo: 'Periodo', crece: 1, celda: ({ periodo }) => periodo },
        {
          titulo: 'Vendido',
          crece: 1,
          celda: ({ cantidad }) => <Rotulo tamano="renglon">{cantidadDeProducto(cantidad, producto)}</Rotulo>,
        },
        {
          titulo: 'Ingreso',
          crece: 1,
          celda: ({ ingreso }) => <Rotulo tamano="renglon">{formatearPesos(ingreso)}</Rotulo>,
        },
        {
          titulo: 'Ganancia',
          crece: 1,
          // The tone is told about discreet mode too, since a colour could give away a gain or a
          // loss with the number covered.
          celda: ({ ganancia }) => (
            <Rotulo tamano="renglon" tono={tonoDeGanancia(ganancia, discreto)}>
              {oculta(formatearPesos(ganancia))}
            </Rotulo>
          ),
        },
      ]}
    />
  );
}

function Cifras({ producto, porDia, diasRestantes }: EstadisticasProducto) {
  const { oculta, discreto } = useStore((t) => ({ oculta: t.oculta, discreto: t.discreto }));
  const { precio, costo } = producto;
  const base = unidadBaseProducto(producto);
  // Subtracts in cents to avoid decimal residue: 0.30 - 0.10 in pesos gives 0.19999999999999998,
  // while 30 - 10 gives 20 cents.
  const deja = aPesos(aCentavos(precio) - aCentavos(costo));
  // Without a finite number of days the figure is put in words; toFixed would otherwise write
  // 'Infinity días'. Only 'kilo' is shortened in the last title, so a litre product reads 'Deja
  // por litro'.
  return (
    <CifrasDeCuenta
      cifras={[
        {
          nombre: 'Ritmo',
          valor: `${porDia.toFixed(1)} ${unidadCorta(producto)}`,
          nota: 'promedio diario del mes',
        },
        {
          nombre: 'Te dura',
          valor: Number.isFinite(diasRestantes) ? (
            `${diasRestantes.toFixed(1)} días`
          ) : (
            <span className="ficha-en-palabras">Sin ventas recientes</span>
          ),
          nota: 'con la existencia actual',
        },
        {
          nombre: `Deja por ${base === 'kilo' ? 'kg' : base}`,
          valor: oculta(formatearPesos(deja)),
          tono: tonoDeGanancia(deja, discreto),
          nota: `cuesta ${oculta(formatearPesos(costo))} · se vende en ${formatearPesos(precio)}`,
        },
      ]}
    />
  );
}
