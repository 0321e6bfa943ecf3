/*
 * Counts several products in one list, each row with its amount, difference and reason. The shared
 * list component calls filaDe for a product and gets back its cells together with the state that
 * decides whether it is ready; the finished rows later return to confirmar and onGuardar. What is
 * typed lives in the caller's capture, and rows write to it by product id. A general reason covers
 * the rows that have not chosen their own. Saving registers all the finished rows in a single
 * call.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { leerConteo } from '../../../../reglas/existencias/borradorDeConteo.ts';
import { MOTIVOS_CONTEO } from '../../../../reglas/existencias/conteos.datos.ts';
import {
  conSigno,
  type EvaluacionConteo,
  motivosConteoPara,
  resumenConteos,
} from '../../../../reglas/existencias/conteos.ts';
import { cantidadDeProducto, unidadDe } from '../../../../reglas/productos/unidades.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useTaparDinero } from '../../../compartido/dinero/useTaparDinero.ts';
import { CampoConUnidad } from '../../../compartido/productos/CampoConUnidad.tsx';
import { ListaDeVarios, type PropiedadesDeVarios } from '../../../compartido/productos/ListaDeVarios.tsx';
import { avisarHecho } from '../../../componentes/avisos/avisoHecho.ts';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { SelectorEnCuadricula } from '../../../componentes/controles/SelectorEnCuadricula.tsx';
import { IconScale } from '../../../componentes/iconos/iconos.ts';
import { QuePaso } from '../ElegirMotivo.tsx';
import { type ConCapturaDeConteo, contadoDe, escribirConteo, useLoQueHabia } from './capturaDeConteo.ts';
import { MomentoDelConteo } from './MomentoDelConteo.tsx';
import './Movimientos.css';

/**
 * In the same order as the celdas array of filaDe, after the product itself: adding or moving a
 * column means changing both.
 */
const COLUMNAS = [
  { titulo: 'Sistema', num: true, ancho: 84 },
  { titulo: 'Hay de verdad', num: true, ancho: 120 },
  { titulo: 'Diferencia', num: true, ancho: 88 },
  { titulo: 'Motivo', ancho: 226 },
];

/**
 * The 'otro' reason is left out because it needs an explanation written product by product. The
 * empty value stands for having no general reason.
 */
const MOTIVOS_GENERALES = [
  { value: '', label: 'Cada uno el suyo' },
  ...MOTIVOS_CONTEO.filter(({ id }) => id !== 'otro').map(({ id, texto }) => ({ value: id, label: texto })),
];

/**
 * Shared by the confirmation and the final notice, so both count the same way.
 */
const cuantosCuadran = ({ cuadran, conDiferencia }: ReturnType<typeof resumenConteos>) =>
  `${cuadran} cuadran y ${conDiferencia} con diferencia.`;

/** Una repisa entera: lo que hay de cada producto, con su motivo si no cuadra. */
export function ContarProductos(propiedades: PropiedadesDeVarios & ConCapturaDeConteo) {
  // The three fields taken out are used here; the rest goes untouched to ListaDeVarios.
  const { escrito, poner, onCerrar, ...lista } = propiedades;
  const { stockLibre, verExistencia, registrarConteos } = useStore((t) => ({
    stockLibre: t.stockLibre,
    verExistencia: t.verExistencia,
    registrarConteos: t.registrarConteos,
  }));
  const tapar = useTaparDinero();
  const { motivoGeneral } = escrito;
  // Read once for the whole list: being a hook, it cannot be called inside filaDe, which runs for
  // a varying number of products.
  const habia = useLoQueHabia(escrito);

  // Reads and evaluates one product from scratch on each call. It keeps no state of its own, so
  // what it returns depends on the capture and the store.
  const filaDe = (prod: Producto) => {
    const contado = contadoDe(escrito, prod.id);
    const escribir = (cambios: Partial<typeof contado>) => poner(escribirConteo(prod.id, cambios));
    const ahora = verExistencia(prod);
    const donde = { prod, ahora, habia: habia.get(prod.id), libre: stockLibre(prod.id), motivoGeneral };
    const c = leerConteo(contado, donde);
    // Blank spaces do not count as an answer, but a typed 0 does: an empty shelf is a valid count.
    const tocado = contado.texto.trim() !== '';
    // The row's own choice wins over the general reason, which applies while motivoId is null or
    // undefined. Changing the general one therefore leaves alone the rows already answered.
    const motivoId = contado.motivoId ?? motivoGeneral;
    // An untouched row is neither finished nor wrong, so products still to be counted show no
    // errors or notices. The reason selector waits for a difference other than zero. The extra
    // part opens when there was movement, even with nothing typed, or when the reason is 'otro'
    // and has to be explained.
    return {
      c,
      otro: contado.otro,
      hecho: tocado && !c.problema,
      problema: tocado ? c.problema : null,
      notas: tocado && c.aviso ? [{ texto: c.aviso, tono: 'warn' as const }] : [],
      celdas: [
        cantidadDeProducto(prod.stock, prod),
        <CampoConUnidad
          key="hay"
          corta={unidadDe(c.base).corta}
          entera={c.base === 'pieza'}
          aria-label={`Lo que hay de ${prod.nombre}`}
          value={contado.texto}
          onChange={({ target }) => escribir({ texto: target.value })}
        />,
        <Diferencia key="diferencia" c={c} />,
        tocado && c.dif !== 0 && (
          <SelectorEnCuadricula
            placeholder="¿Por qué?"
            titulo={c.dif < 0 ? '¿Por qué falta?' : '¿Por qué sobra?'}
            etiqueta={`Motivo de ${prod.nombre}`}
            value={motivoId}
            onChange={(elegido) => escribir({ motivoId: elegido })}
            opciones={motivosConteoPara(c.dif).map(({ id, texto }) => ({ value: id, label: texto }))}
          />
        ),
      ],
      extra: (c.movido !== 0 || (tocado && c.motivo?.id === 'otro')) && (
        <>
          <MomentoDelConteo ahora={ahora} contado={contado} c={c} escribir={escribir} />
          {tocado && c.motivo?.id === 'otro' && (
            <QuePaso
              nombre={`Qué pasó con ${prod.nombre}`}
              valor={contado.otro}
              alEscribir={(otro) => escribir({ otro })}
            />
          )}
        </>
      ),
    };
  };

  // The evaluation c and the text otro travel inside each row, so confirming and saving work with
  // what filaDe returned and do not evaluate again.
  return (
    <ListaDeVarios
      {...lista}
      titulo="Pesar o contar varios"
      sub="Escribe lo que hay de verdad en cada uno. Los que no cuadran piden su motivo."
      onCerrar={onCerrar}
      columnas={COLUMNAS}
      filaDe={filaDe}
      verbo="Guardar conteo"
      Icono={IconScale}
      sinCambio={['no le escribiste lo que hay', 'no les escribiste lo que hay']}
      confirmar={(hechas) => {
        // The total is the number of finished rows, not of listed ones: five counted with four
        // matching reads as 4 that match and 1 with a difference. The loss line is added just when
        // there is a loss, with its amount covered if money is hidden.
        const resumen = resumenConteos(hechas.map(({ c }) => c));
        const contados = `${contarCon(resumen.total, 'producto')} ${resumen.total === 1 ? 'contado' : 'contados'}`;
        return [
          `${contados}: ${cuantosCuadran(resumen)}`,
          ...(resumen.perdida > 0
            ? [tapar(`Se apunta como merma: ${formatearPesos(resumen.perdida)} a lo que te costó.`)]
            : []),
        ];
      }}
      onGuardar={(hechas) => {
        // The list calls the product p and the register expects prod; the rest of the row is not
        // needed.
        const conteos = hechas.map(({ p, c, otro }) => ({ prod: p, c, otro }));
        // If registering does not succeed, neither the notice nor the closing happens and the
        // typed amounts stay on screen.
        if (!registrarConteos(conteos, { accion: 'Conteo de varios' })) return;
        avisarHecho({
          titulo:
            conteos.length === 1 ? 'Conteo guardado' : `${contarCon(conteos.length, 'conteo')} guardados`,
          detalle: cuantosCuadran(resumenConteos(hechas.map(({ c }) => c))),
        });
        // Goes last, once the counts are registered and announced.
        onCerrar();
      }}
      arriba={
        <div className="mov-motivo-general">
          <Campo label="Motivo para los que no cuadren">
            <Selector
              value={motivoGeneral}
              onChange={(general) => poner({ motivoGeneral: general })}
              opciones={MOTIVOS_GENERALES}
            />
          </Campo>
        </div>
      }
    />
  );
}

function Diferencia({ c: { real, dif, cuadra, base } }: { c: EvaluacionConteo }) {
  // Without a real amount, or with a zero difference that the evaluation does not accept as a
  // match, there is nothing to judge yet and a dash is shown.
  if (real === null || (dif === 0 && !cuadra)) return '—';
  if (cuadra) return <strong data-juicio="pos">Cuadra</strong>;
  // Unlike the single product summary, the sign stays with the number, because this column has no
  // label for missing or left over. A shortage is marked as negative and a surplus as a warning.
  return <strong data-juicio={dif < 0 ? 'neg' : 'warn'}>{conSigno(dif, base)}</strong>;
}
