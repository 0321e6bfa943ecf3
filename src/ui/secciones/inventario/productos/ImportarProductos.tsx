/*
 * Runs the import of products from a spreadsheet: choose a file, match its columns, review the
 * rows and send the new ones to the shop in groups. The sheet and its column map live in
 * `useHojaPorImportar`, the review is derived from them, and the progress comes from a store
 * outside the component, so the import outlives the window. The body shows one stage at a time:
 * progress if an import is running, otherwise the start screen or the chosen sheet.
 */
import { useRef, useState } from 'react';
import { ejemplosDeColumnas } from '../../../../reglas/productos/hojaDeCalculo.ts';
import {
  COLUMNAS_IMPORTACION,
  PLANTILLA_IMPORTACION,
} from '../../../../reglas/productos/importacion.datos.ts';
import { textoDeImportados } from '../../../../state/acciones/importacion.ts';
import {
  detenerImportacion,
  importarPorGrupos,
  useImportacionEnCurso,
} from '../../../../state/importacion/importacionEnCurso.ts';
import { useEntorno } from '../../../../state/publicar/EntornoDatos.tsx';
import { useStore, useTiendaAhora } from '../../../../state/publicar/useStore.tsx';
import { guardarLibro, letraDeColumna } from '../../../compartido/productos/libros.ts';
import { usePreguntaDePractica } from '../../../compartido/productos/usePreguntaDePractica.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { LineaDeError } from '../../../componentes/controles/LineaDeError.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { Avance } from '../../../componentes/datos/Avance.tsx';
import { IconDescargar, IconFile } from '../../../componentes/iconos/iconos.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { ensenarProducto } from '../ensenarProducto.ts';
import { RevisionDeHoja } from './RevisionDeHoja.tsx';
import {
  faltaUnaColumna,
  type HojaElegida,
  useHojaPorImportar,
  useRevisionDeHoja,
} from './useHojaPorImportar.ts';
import './ImportarProductos.css';

interface Propiedades {
  open: boolean;
  onClose: () => void;
}

/** Trae de una hoja de cálculo los productos que ya se tenían en una lista. */
export function ImportarProductos({ open, onClose }: Propiedades) {
  // While the question is pending the import window is held closed, so the two are not open
  // together. The question itself is drawn beside it.
  const [preguntando, pregunta] = usePreguntaDePractica(open, onClose);
  return (
    <>
      {pregunta}
      <Importacion open={open && !preguntando} onClose={onClose} />
    </>
  );
}

function Importacion({ open, onClose }: Propiedades) {
  const { categorias, importarProductos, toast } = useStore((t) => ({
    categorias: t.categoriasActivas,
    importarProductos: t.importarProductos,
    toast: t.toast,
  }));
  const ahora = useTiendaAhora();
  const { repositorio, demostracion } = useEntorno();
  const { hoja, error, leyendo, leer, ponerColumna } = useHojaPorImportar(open);
  const avance = useImportacionEnCurso();
  // The second argument turns false while an import is running. During that time the body below
  // hides the sheet and its review and draws the progress instead.
  const revision = useRevisionDeHoja(hoja, avance === null);
  const [categoriaElegida, setCategoria] = useState<string | null>(null);
  // The choice is kept as an id and looked up on each draw. Before anything is chosen, or if that
  // category leaves the active list, the first one is used. With no categories this is undefined,
  // and the import receives null.
  const categoria = categorias.find(({ id }) => id === categoriaElegida) ?? categorias[0];
  const elegidor = useRef<HTMLInputElement>(null);
  // The file input is hidden, so both buttons for choosing a file open it through this click.
  const elegir = () => elegidor.current?.click();

  const nuevos = revision?.nuevos ?? 0;
  // Importing needs a sheet, its required columns and at least one new row. A list where
  // everything was already in the shop gives `nuevos` 0, and the button stays disabled.
  const lista = hoja !== null && !faltaUnaColumna(hoja) && nuevos > 0;
  // The import ends long after the click, and its callback would otherwise see the `open` and
  // `onClose` of the draw where it began. Rewriting the ref on each draw lets it ask whether the
  // window is still open now.
  const alDia = useRef({ open, onClose });
  alDia.current = { open, onClose };
  const importar = () => {
    // Only the rows marked 'nuevo' are sent; repeated rows and rows with errors stay out.
    const filas = revision?.filas.filter(({ estado }) => estado === 'nuevo') ?? [];
    // In demonstration mode the shop id is null even if there is a repository, and it is also null
    // when there is none.
    const tiendaId = demostracion ? null : (repositorio?.tiendaId ?? null);
    const hojaRevisada = { filas, categoriaId: categoria?.id ?? null };
    // Each group is added with its own notice switched off, because a single one with the total
    // comes at the end. The callback turns the store's answer into a yes or no: false means the
    // group was refused. The promise gives how many products went in.
    void importarPorGrupos(
      tiendaId,
      hojaRevisada,
      // Sin permiso contesta null.
      (grupo, categoriaId) => importarProductos(grupo, categoriaId, { avisar: false }) !== null,
    ).then((hechos) => {
      // With nothing imported there is no notice and the window stays as it is.
      if (hechos === 0) return;
      toast(textoDeImportados(hechos));
      // The notice above appears even if the window was closed meanwhile. Closing and jumping to
      // the product are skipped in that case, so as not to pull the person away from what they are
      // doing now.
      if (!alDia.current.open) return;
      alDia.current.onClose();
      // Reads the shop as it is at this moment, since the data from the draw that started the
      // import lacks the new products. It looks for the exact name of the first row sent; if none
      // matches, nothing is shown.
      const entro = ahora().productos.find(({ nombre }) => nombre === filas[0]?.nombre);
      if (entro) ensenarProducto(entro);
    });
  };

  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title="Importar productos desde Excel"
      sub="Trae tu lista de productos de un archivo de Excel en vez de darlos de alta uno por uno. Nada se guarda hasta que pulses Importar."
      verbo={nuevos > 0 ? `Importar ${nuevos} ${nuevos === 1 ? 'producto' : 'productos'}` : 'Importar'}
      sePierde={false}
      alGuardar={importar}
      disabled={!lista}
      error={hoja && error}
      pie={avance && <Boton onClick={onClose}>Cerrar</Boton>}
      otros={
        hoja && (
          <Boton ocupado={leyendo} textoOcupado="Leyendo…" onClick={elegir}>
            Elegir otro archivo
          </Boton>
        )
      }
    >
      <input
        ref={elegidor}
        type="file"
        hidden
        accept=".xlsx,.xls,.csv,.ods"
        onChange={({ target }) => {
          // The file is taken before the input is emptied, because emptying it also clears
          // `files`. If there is no file, nothing is read and the current sheet stays.
          const archivo = target.files?.[0];
          if (archivo) void leer(archivo);
          // Para poder elegir otra vez el mismo, ya corregido.
          target.value = '';
        }}
      />
      {avance && (
        <>
          <Avance
            nombre="Importando productos"
            avance={avance.hechos / avance.total}
            detalle={`${avance.hechos} de ${avance.total}`}
            alCancelar={detenerImportacion}
            cancelando={avance.deteniendo}
          />
          <p>
            Puedes cerrar esta ventana y seguir vendiendo: los productos siguen entrando, y si cierras Tarvi,
            los que falten entran al volver.
          </p>
        </>
      )}
      {!hoja && !avance && <Inicio leyendo={leyendo} error={error} alElegir={elegir} />}
      {hoja && !avance && (
        <>
          <p className="imp-hoja">
            <IconFile size={18} />
            <span>
              <strong>{hoja.archivo}</strong> · hoja «{hoja.nombre}».{' '}
              {hoja.filaTitulos < 0
                ? 'No reconocí títulos en tu hoja: dime en qué columna viene cada dato.'
                : 'Reconocí los títulos de tu hoja; revisa que cada dato esté en su columna.'}
            </span>
          </p>
          <Columnas hoja={hoja} alPoner={ponerColumna} />
          {hoja.mapa.categoria === undefined && (
            <Campo label="Ponerlos en la categoría">
              <Selector
                value={categoria?.id}
                onChange={setCategoria}
                opciones={categorias.map(({ id, nombre }) => ({ value: id, label: nombre }))}
              />
            </Campo>
          )}
          {faltaUnaColumna(hoja) ? (
            <LineaDeError
              tono="aviso"
              texto="Falta decir en qué columna vienen el nombre y el precio de venta."
            />
          ) : revision ? (
            <RevisionDeHoja {...revision} />
          ) : (
            <Avance nombre="Revisando tu lista" avance={null} />
          )}
        </>
      )}
    </VentanaDeCaptura>
  );
}

interface PropiedadesDeInicio {
  leyendo: boolean;
  error: string | null;
  alElegir: () => void;
}

const bajarPlantilla = () =>
  guardarLibro('Plantilla de productos Tarvi.xlsx', [{ nombre: 'Productos', filas: PLANTILLA_IMPORTACION }]);

/**
 * Shown while there is no sheet and no import running. Reading errors appear here in that case;
 * once a sheet is loaded, the window's own error line takes them over.
 */
const Inicio = ({ leyendo, error, alElegir }: PropiedadesDeInicio) => (
  <div className="imp-inicio">
    <p>
      Sirve un archivo de Excel (.xlsx o .xls) o un .csv con un producto por renglón. Lo mínimo es el{' '}
      <strong>nombre</strong> y el <strong>precio de venta</strong>; si además trae código de barras, costo,
      existencia y categoría, mejor.
    </p>
    <div className="opts">
      <Boton icono={IconFile} disabled={leyendo} onClick={alElegir}>
        {leyendo ? 'Leyendo…' : 'Elegir archivo'}
      </Boton>
      <Boton tipo="discreto" icono={IconDescargar} onClick={bajarPlantilla}>
        Bajar una plantilla de ejemplo
      </Boton>
    </div>
    {error && <LineaDeError tono="mal" texto={error} />}
  </div>
);

/** Primero lo que no puede faltar. */
const CAMPOS = [...COLUMNAS_IMPORTACION].sort((a, b) => Number(b.obligatorio) - Number(a.obligatorio));
/**
 * Used both as the placeholder and as the label of the empty option, so a field without a column
 * reads the same in either state.
 */
const NO_VIENE = 'No viene en mi hoja';

interface PropiedadesDeColumnas {
  hoja: HojaElegida;
  /**
   * Taken from the hook's return type, so the two signatures can't drift apart.
   */
  alPoner: ReturnType<typeof useHojaPorImportar>['ponerColumna'];
}

/**
 * Draws one selector per product field, each offering all the columns of the sheet. Columns travel
 * as text indexes: column 0 is '0', and `?.` keeps it, where a plain truth check would drop it.
 * The empty option must become undefined before `Number`, because `Number('')` is 0 and would
 * assign the first column.
 */
function Columnas({ hoja, alPoner }: PropiedadesDeColumnas) {
  const columnas = ejemplosDeColumnas(hoja.matriz, hoja).map((nota, i) => {
    // A column may have no title, for example when no title row was recognised; its label then
    // falls back to the column letter alone.
    const titulo = hoja.titulos[i];
    return {
      value: String(i),
      label: titulo ? `${letraDeColumna(i)} · ${titulo}` : `Columna ${letraDeColumna(i)}`,
      nota,
    };
  });
  return (
    <div className="imp-columnas campos-chicos">
      {CAMPOS.map(({ id, etiqueta, obligatorio }) => (
        <Campo key={id} label={obligatorio ? `${etiqueta} *` : etiqueta}>
          <Selector
            placeholder={NO_VIENE}
            value={hoja.mapa[id]?.toString()}
            onChange={(columna) => alPoner(id, columna === '' ? undefined : Number(columna))}
            opciones={[{ value: '', label: NO_VIENE }, ...columnas]}
          />
        </Campo>
      ))}
    </div>
  );
}
